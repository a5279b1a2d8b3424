/*
 * Checks an alert, shows it, and closes it by a button or after its showtime. prepare() has to run
 * before onActivate(), which closes the part again if no valid alert was taken. A button runs its
 * own callback; the timed way goes through fade() and counts as OK.
 */
#include "screens/common/AlertDialogPart.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcAlert, "velkora.alert")

namespace {

constexpr Milliseconds fadeOut = 250ms;

bool canBeShown(const Alert &alert)
{
    if (!alert.itype || !alert.title || !alert.content) {
        qCWarning(lcAlert, "content is nil");
        return false;
    }
    if (alert.itype < Alert::TextOnly || alert.itype > Alert::OkAndCancel) {
        qCWarning(lcAlert, "there is no alert of kind %d", alert.itype);
        return false;
    }
    return true;
}

} // namespace

AlertDialogPart::AlertDialogPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Common/AlertDialogView", Place::MessageBox);
}

int AlertDialogPart::fadeTime() const
{
    return int(fadeOut.count());
}

void AlertDialogPart::onButtonOK()
{
    click(Sound::None);
    answer(m_alert.ok, Sound::Confirm);
}

void AlertDialogPart::onButtonCancle()
{
    click(Sound::None);
    answer(m_alert.cancle, Sound::Close);
}

void AlertDialogPart::prepare(const std::any &data)
{
    const auto alert = dataOr<Alert>(data);
    // A refused alert leaves the present one and its timer alone.
    if (!canBeShown(alert))
        return;
    qCInfo(lcAlert) << "alert" << alert.title->left(longestInLog) << alert.content->left(longestInLog);
    m_alert = alert;
    m_fading = false;
    // Otherwise the timer of the previous alert would close this one early.
    unScheduler(m_nextStep);
    if (alert.showtime)
        m_nextStep = schedulerFuncOnce(*alert.showtime, [this] { fade(); });
    emit changed();
}

void AlertDialogPart::onActivate()
{
    if (m_alert.itype)
        playSound(Sound::DialogOpen);
    else
        deactivate(); // prepare() has refused it
}

void AlertDialogPart::fade()
{
    m_fading = true;
    m_nextStep = schedulerFuncOnce(fadeOut, [this] {
        // Copied first, since onDeactivate() clears m_alert. With a showtime of 2 s, ok runs after
        // 2.25 s.
        const std::function<void()> ok = m_alert.ok;
        deactivate();
        if (ok)
            ok();
    });
    emit changed();
}

// Takes the callback by value, so that it outlives a change of m_alert while it runs.
void AlertDialogPart::answer(std::function<void()> callback, Sound sound)
{
    if (callback)
        callback();
    deactivate();
    playSound(sound);
}
