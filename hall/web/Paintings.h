#pragma once

class QImage;

/// What the hall shows to players, composed from the client's own pictures.
namespace hall::Paintings {

QImage head(int number);

/// The adverts, 720 by 700. Nothing that matters lies near an edge, so they bear a frame or round corners.
QImage friendsAtTable();
QImage winningHand();
QImage treasure();

} // namespace hall::Paintings
