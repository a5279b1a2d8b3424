/*
 * Leads the player through one guide step: it finds the item to light by its object name, follows
 * it frame by frame and turns a touch on it into the step's event. onTouch() tests the point
 * against hole(), and clickMask() sends the event a moment later. A step with a reward then opens
 * the reward part and closes this one.
 */
#include "screens/common/guide/GuidePart.h"

#include "shell/EventLobby.h"
#include "shell/GuideSteps.h"
#include "shell/MyApp.h"
#include "shell/Stage.h"
#include "shell/View.h"

namespace {

constexpr Milliseconds afterTouch = 10ms;

/// Along the drawn tree, since the rows of a list are no QObject children.
const QQuickItem *findShown(const QQuickItem *root, const QString &name)
{
    // A hidden item ends the search in its whole branch, so a visible item of the same name
    // elsewhere can still be found.
    if (!root || !root->isVisible())
        return nullptr;
    if (root->objectName() == name)
        return root;
    for (const QQuickItem *child : root->childItems()) {
        if (const QQuickItem *found = findShown(child, name))
            return found;
    }
    return nullptr;
}

} // namespace

GuidePart::GuidePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Common/GuideLayer", Place::Dialog);
    listen(EventLobby::GUIDE_CLOSE_ALL, &GuidePart::deactivate);
}

QSizeF GuidePart::infoSize() const
{
    constexpr qreal shareOfWords = 0.9;
    // Without a size of its own, a step with an info_width of 450 gets 450 / 0.9 = 500, and a
    // height of 0.
    return m_step.info_size.value_or(QSizeF(m_step.info_width / shareOfWords, 0));
}

void GuidePart::onTouch(QPointF point)
{
    // The item may have moved since the last frame, so the box is renewed before the point is
    // tested.
    followLitItem();
    // The exchange comes last, so a touch outside the hole doesn't use up the one touch that is
    // let through until clickMask() has run.
    if (!hole().adjusted(1, 1, -1, -1).contains(point) || hole().isEmpty() || std::exchange(m_touched, true))
        return;
    click(Sound::None);
    schedulerFuncOnce(afterTouch, [this] { clickMask(); });
}

void GuidePart::onShowMeClick()
{
    click();
    if (m_step.showmeEvent)
        sendEvent(*m_step.showmeEvent);
}

void GuidePart::onQuitClick()
{
    click();
    quitGuide();
}

void GuidePart::prepare(const std::any &data)
{
    m_step = dataOr<GuideData>(data);
}

void GuidePart::onActivate()
{
    view()->setModal(isMasked());
    // The lit item may be laid out only for the next frame, and may move or go at any later one.
    connect(&app().stage(), &Stage::afterAnimating, whileActive(), [this] { followLitItem(); });
    followLitItem();
}

void GuidePart::followLitItem()
{
    const QQuickItem *lit =
        isMasked() && !m_step.clipNode.isEmpty() ? findShown(owner()->view(), m_step.clipNode) : nullptr;
    const QRectF box = lit ? lit->mapRectToItem(view(), lit->boundingRect()) : QRectF();
    // This runs at every frame, so the signal goes out only when the box has changed.
    if (std::exchange(m_litBox, box) != box)
        emit litBoxChanged();
}

QRectF GuidePart::hole() const
{
    if (m_litBox.isEmpty() || !view())
        return {};
    // The hole grows unevenly. With a clipScale of 1.2, a box of 100 by 50 gains 10 on the left,
    // 20 on the right, 10 above and 5 below, and is then cut to the view.
    const QSizeF more = m_litBox.size() * (m_step.clipScale - 1);
    return m_litBox.adjusted(-more.width() / 2, -more.height(), more.width(), more.height() / 2)
           & view()->boundingRect();
}

void GuidePart::clickMask()
{
    m_touched = false;
    if (m_step.clipEvent)
        sendEvent(*m_step.clipEvent);
    // A listener to the event may have closed this part already; the reward is then left out.
    if (m_step.reward && isActivate()) {
        owner()->openPart("GuideRewardPart", *m_step.reward);
        deactivate();
    }
}

void GuidePart::quitGuide()
{
    endGuide(*this, Reward::None);
}
