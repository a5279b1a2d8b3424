/*
 * Picks out of the distances it is opened with the pairs that the player himself belongs to, and
 * makes a row about the other one of each.
 */
#include "table/panels/distances/GpsSelfPart.h"

GpsSelfPart::GpsSelfPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/GpsSelfLayer", Place::Dialog);
}

void GpsSelfPart::CloseClick()
{
    click(Sound::Close);
    deactivate();
}

void GpsSelfPart::prepare(const std::any &data)
{
    const auto &[distances, own] = std::any_cast<const Data &>(data);
    m_rows.clear();
    for (const auto &[a, b, distance, tooClose] : distances.pairs) {
        if (a.playerIndex != own && b.playerIndex != own)
            continue;
        // He may stand on either side: for own = 7 the pairs (7, 9) and (9, 7) both show player 9.
        const PlayerDistances::Player &other = a.playerIndex == own ? b : a;
        m_rows << QVariantMap{
            {"words", other.name}, {"head", other.headImgUrl}, {"distance", distance}, {"tooClose", tooClose}};
    }
    emit changed();
}
