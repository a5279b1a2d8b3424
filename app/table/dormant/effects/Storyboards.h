#pragma once

#include "table/dormant/effects/Timeline.h"

/// The key frames of the three layouts in this folder.
namespace Storyboards {

/// "myturn": the turn notice. "so_anime": the win words. "num_anime" puts everything back.
TimelineData cardEffects();
/// The panels fly in and one is masked: in "pk_atk" the right one, in "pk_def" the left one.
TimelineData compare();
/// The panels collide and one is knocked back: in "lose_pk" the left one, in "win_pk" the right one.
TimelineData collision();

} // namespace Storyboards
