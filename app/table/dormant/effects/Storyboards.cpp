/*
 * Holds the keyframes of three animations as plain data: the turn notice with the win words, the
 * compare overlay, and the collision of two cards. Each storyboard is one line of frames divided
 * into named ranges, and a Timeline plays a range by its name. Tracks run across all ranges of
 * their storyboard, so the keys at a range's start must restore whatever an earlier range has
 * changed. Opacity goes from 0 to 255.
 */
#include "table/dormant/effects/Storyboards.h"

using enum TimelineData::Property;
using enum TimelineData::Easing;

namespace {

/// A win word pops up, settles, stands, and drifts away.
struct WinWord {
    QString node;
    // Frame numbers, which must rise in this order, as they become the keys of one track.
    int pop, settle, stand, leave, gone;
    // The word stands at restX until `leave` and reaches endX at `gone`.
    double restX, endX;

    QList<TimelineData::Track> tracks() const
    {
        // For so_words1 the scale is 0.5 at frame 90, 1.2 at 97 and 0.9 from 110 to 185, then 0.6
        // at 195. It is opaque from 97 to 185. Between 185 and 195 it fades, moves from x
        // -121.9996 to -90, and goes from y 0 to -20.
        return {{node, Scale, {{pop, 0.5}, {settle, 1.2}, {stand, 0.9}, {leave, 0.9}, {gone, 0.6}}},
                {node, Opacity, {{pop, 0}, {settle, 255}, {leave, 255}, {gone, 0}}},
                {node, X, {{leave, restX}, {gone, endX}}},
                {node, Y, {{leave, 0}, {gone, -20}}}};
    }
};

/// The same in both ranges of the compare.
QList<TimelineData::Key> flyIn(double from, double to)
{
    // With 0 and 255 this is a fade-in over frames 0 to 20, held to 120, and once more over 130 to
    // 150. The way back from 120 to 130 lies between the two ranges, so neither of them shows it.
    return {{0, from, BackInOut}, {20, to}, {120, to}, {130, from, BackInOut}, {150, to}};
}

} // namespace

// clang-format off
TimelineData Storyboards::cardEffects()
{
    // Every key of a range lies within its bounds: those of "myturn" run from 245 to 315 inside
    // 240 to 320. A key moved past the end would be cut off.
    TimelineData data{
        .ranges = {{"num_anime", {10, 80}}, {"so_anime", {90, 211}}, {"myturn", {240, 320}}},
        .tracks = {
            {"pic_myturn_bg", Scale,   {{245, 0.5}, {260, 1}}},
            {"pic_myturn_bg", Opacity, {{245, 0}, {260, 255}, {290, 204}, {315, 0}}},
            {"words_myturn",  Scale,   {{248, 0.5}, {256, 1}, {294, 1}, {306, 0.5}}},
            {"words_myturn",  Opacity, {{248, 0}, {256, 255}, {294, 255}, {306, 0}}},
            {"so_particle",   X,       {{90, -388}, {125, -99.0017}}},
        }};
    // The words start 5 or 6 frames apart and leave 5 apart. The last is gone at frame 210, just
    // before "so_anime" ends at 211; a longer stand needs a longer range.
    for (const WinWord &word : {WinWord{"so_words1",  90,  97, 110, 185, 195, -121.9996, -90},
                                WinWord{"so_words2",  95, 103, 117, 190, 200,  -40.0004, -10},
                                WinWord{"so_words3", 101, 109, 121, 195, 205,   40.9991,  70},
                                WinWord{"so_words4", 107, 115, 125, 200, 210,  124.0022, 145.0022}})
        data.tracks << word.tracks();
    return data;
}

TimelineData Storyboards::compare()
{
    // The second range repeats the beats of the first 130 frames later: the light at 20, 25 and 40
    // returns at 150, 155 and 170, and the mask at 40 returns at 170. "pk_atk" masks the second
    // player and shows "loser"; "pk_def" masks the first and shows "winner". The keys at 130 hide
    // the mask and word of the first range before the second begins. The heads mirror each other
    // around x 360: 150 and 570 at rest, -300 and 1020 outside.
    return {
        .ranges = {{"pk_atk", {0, 120}}, {"pk_def", {130, 250}}},
        .tracks = {
            {"playerhd1",  X,       flyIn(-300, 150)},
            {"playerhd1",  Opacity, flyIn(0, 255)},
            {"playerhd2",  X,       flyIn(1020, 570)},
            {"playerhd2",  Opacity, flyIn(0, 255)},
            {"light_line", ScaleX,  {{20, 1}, {25, 1.5}, {40, 0.5}, {120, 0.5},
                                     {130, 1}, {150, 1}, {155, 1.5}, {170, 0.5}}},
            {"light_line", Opacity, {{20, 0}, {25, 255}, {40, 0}, {150, 0}, {155, 255}, {170, 0}}},
            {"mask_p2",    Opacity, {{40, 0}, {41, 255}, {120, 255}, {130, 0}}},
            {"loser",      Opacity, {{43, 0}, {55, 255}, {120, 255}, {130, 0}}},
            {"mask_p1",    Opacity, {{170, 0}, {171, 255}}},
            {"winner",     Opacity, {{173, 0}, {185, 255}}},
        }};
}

TimelineData Storyboards::collision()
{
    // In "lose_pk" the cards draw back until frame 30 and meet at 33; the first card is then
    // thrown back to -150 and fades out by 80. In "win_pk" they meet at 152, and the second card
    // is thrown back and fades from 180 to 195. Many tracks hold a value at 100 and jump at 101,
    // which gives the second range a fresh start. The particle events sit on the same frames 33
    // and 152, so they have to move along with the impact.
    return {
        .ranges = {{"lose_pk", {0, 100}}, {"win_pk", {101, 200}}},
        .tracks = {
            {"player1_card",   X,       {{20, -220}, {30, -272.2406}, {33, -61.2005}, {36, -109}, {38, -119},
                                         {48, -150}, {50, -150},
                                         {101, -220}, {139, -220}, {149, -272.2406}, {152, -60.3481}}},
            {"player1_card",   Y,       {{33, 20}, {36, 41.53}, {38, 20}}},
            {"player1_card",   Angle,   {{33, 0}, {36, -12.22}, {38, 2.8}, {40, 0}}},
            {"player1_card",   Opacity, {{50, 255}, {80, 0}, {100, 0}, {101, 255}}},
            {"player2_card",   X,       {{20, 220}, {30, 276.9911}, {33, 61.1288}, {100, 61.1288},
                                         {101, 220}, {139, 220}, {149, 276.9911}, {152, 61.1288, SineInOut},
                                         {155, 119}, {160, 135.2261}, {163, 151.73}, {180, 176.5713}}},
            {"player2_card",   Y,       {{152, 20, SineInOut}, {155, 46}, {160, 20}}},
            {"player2_card",   Angle,   {{152, 0, SineInOut}, {155, 20}, {160, -3}, {163, 0}}},
            {"player2_card",   Opacity, {{180, 255}, {195, 0}}},
            {"shadow_player1", X,       {{20, -220}, {30, -272.2408}, {33, -72}, {50, -151.1529}, {100, -151.1529},
                                         {101, -220}, {139, -220}, {149, -272.2408}, {152, -72}}},
            {"shadow_player1", Opacity, {{33, 255}, {50, 0}, {100, 0}, {101, 255}}},
            {"shadow_player2", X,       {{20, 220}, {30, 278.5742}, {33, 61}, {100, 61},
                                         {101, 220}, {139, 220}, {149, 278.5742}, {152, 61}, {180, 157.446}}},
            {"shadow_player2", Opacity, {{180, 255}, {195, 0}}},
            {"vsword",         ScaleX,  {{0, 1}, {30, -1}, {100, -1}, {101, 1}, {129, -1}}},
            {"vsword",         Opacity, {{30, 255}, {40, 0}, {100, 0}, {101, 255}, {129, 255}, {139, 0}}},
            {"light_line",     X,       {{0, -53.1978}, {15, 1.2621}, {30, -53.1978},
                                         {101, -53.1978}, {114, 1.2621}, {129, -53.1978}}},
            {"light_line",     ScaleX,  {{30, 0.5}, {38, 2}, {43, 1.375}, {50, 0.5},
                                         {129, 0.5}, {137, 2}, {142, 1.375}, {149, 0.5}}},
            {"light_line",     ScaleY,  {{30, 0.5}, {38, 1}, {43, 0.7917}, {50, 0.5},
                                         {129, 0.5}, {137, 1}, {142, 0.7917}, {149, 0.5}}},
            {"light_line",     Opacity, {{0, 255}, {15, 0}, {30, 127}, {38, 255}, {43, 255}, {50, 0}, {100, 0},
                                         {101, 255}, {114, 0}, {129, 127}, {137, 255}, {142, 255}, {149, 0}}},
        },
        .events = {{33,  "pengzhuang", "particle_act"}, {33,  "lizipk", "particle_act"},
                   {152, "pengzhuang", "particle_act"}, {152, "lizipk", "particle_act"}}};
}
// clang-format on
