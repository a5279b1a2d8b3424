/*
 * Shows one notice at a time and takes it through two timed steps, showing and fading, before it
 * closes. prepare() starts the first step and fade() the second, both through m_nextStep, so at
 * most one step is pending. The length of the toast picks both times.
 */
#include "screens/common/ToastPart.h"

#include "shell/MyApp.h"
#include "shell/Stage.h"

namespace {

struct Times {
    Milliseconds show;
    Milliseconds fadeOut;
};

Times timesOf(ToastLength length)
{
    switch (length) {
    case ToastLength::LENGTH_SHORT:
        return {1500ms, 1s};
    case ToastLength::LENGTH_LONG:
        return {2500ms, 1s};
    case ToastLength::LENGTH_ALWAYS:
        return {5s, 1s};
    case ToastLength::LENGTH_QUICK:
        break;
    }
    // LENGTH_QUICK leaves the switch by its break and gets these times.
    return {1400ms, 600ms};
}

} // namespace

ToastPart::ToastPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Common/ToastView", Place::Toast);
}

void ToastPart::showToast(const QString &content, ToastLength length, std::optional<QPointF> position)
{
    activate(ToastData{content, length, position});
}

double ToastPart::dialogTop() const
{
    return app().stage().panelTop();
}

int ToastPart::fadeTime() const
{
    return int(timesOf(m_toast.length).fadeOut.count());
}

void ToastPart::prepare(const std::any &data)
{
    m_toast = dataOr<ToastData>(data);
    m_fading = false;
    // A new toast may come while the old one shows or fades; the old timer would fade or close the
    // new one too early.
    unScheduler(m_nextStep);
    m_nextStep = schedulerFuncOnce(timesOf(m_toast.length).show, [this] { fade(); });
    emit changed();
    emit fadingChanged();
}

void ToastPart::onActivate()
{
    // Queued: a dialog that opens has its size only then.
    connect(
        &app().stage(), &Stage::topChanged, whileActive(), [this] { emit changed(); }, Qt::QueuedConnection);
}

void ToastPart::fade()
{
    m_fading = true;
    m_nextStep = schedulerFuncOnce(timesOf(m_toast.length).fadeOut, [this] { deactivate(); });
    emit fadingChanged();
}
