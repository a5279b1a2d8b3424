/*
 * Shows the player's account and the sound volumes at the table, and changes the volumes. Each
 * change reaches the audio module at once, while the write to storage waits for a short timer that
 * closing the panel cuts short. The switches keep states of their own, which are read from the
 * volumes when the panel is activated.
 */
#include "table/dormant/dialogs/SettingsPart.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "model/account/GameUser.h"
#include "model/setup/Deployment.h"
#include "shell/MyApp.h"
#include "table/basics/GameVerInfo.h"
#include "table/basics/TableFormat.h"
#include "table/flow/PanelData.h"

namespace {
constexpr int nameWidth = 10;
constexpr char termsPage[] = "/mj/service_terms_and_privacy_policy.html";
/// A moving slider would otherwise write to the disk with every frame.
constexpr Milliseconds savingDelay = 300ms;
} // namespace

void SettingsPart::setChangeBtnVisible(bool isVisible)
{
    m_changeBtnVisible = isVisible;
    emit changed();
}

void SettingsPart::SetVersion(const QString &version)
{
    m_version = text("version", {version});
    emit changed();
}

QString SettingsPart::name() const
{
    return ConvertString(app().getGameUser().name(), nameWidth);
}

QString SettingsPart::photo() const
{
    return app().getGameUser().photo();
}

QString SettingsPart::playerId() const
{
    return QString::number(app().getGameUser().uid());
}

double SettingsPart::musicVolume() const
{
    return app().getAudioModule().getMusic();
}

double SettingsPart::effectVolume() const
{
    return app().getAudioModule().getVolume();
}

void SettingsPart::MusicEvent()
{
    click();
    changeMusicState();
}

void SettingsPart::SoundEvent()
{
    click(Sound::None);
    changeSoundState();
    playSound(Sound::Click); // at the new volume
}

void SettingsPart::musicEvent(double volume)
{
    app().getAudioModule().setMusic(volume);
    keepVolumes();
}

void SettingsPart::soundEvent(double volume)
{
    app().getAudioModule().setVolume(volume);
    keepVolumes();
}

void SettingsPart::ChangeAccountClick()
{
    click();
    changAccount();
}

void SettingsPart::FuWuClick()
{
    click();
    linkFuWu();
}

void SettingsPart::YinSiClick()
{
    click();
    linkYinSi();
}

void SettingsPart::prepare(const std::any &data)
{
    // A question left from an earlier opening would otherwise still offer its logout.
    if (PartBase *question = getPart(PanelId::TipBox))
        question->deactivate();
    // The switches start from the real volumes: 0.4 counts as on, 0 as off.
    m_musicOn = musicVolume() > 0;
    m_soundOn = effectVolume() > 0;
    emit volumesChanged();
    setChangeBtnVisible(dataOr<TableSettingsData>(data).changeBtnVisible);
    SetVersion(GameVerInfo::getGameVersionString());
}

void SettingsPart::onDeactivate()
{
    // Stopping the timer drops the write that it still owes, so a change made less than 300 ms
    // before closing is saved here first.
    if (m_saving.isRunning())
        app().getAudioModule().saveVolume();
    m_saving.stop();
}

void SettingsPart::changeMusicState()
{
    // Flips the switch's own state, not the volume. Opened at 0.4, the first press gives 0 and the
    // second gives 1; the 0.4 doesn't come back.
    m_musicOn = !m_musicOn;
    musicEvent(m_musicOn ? 1 : 0);
}

void SettingsPart::changeSoundState()
{
    m_soundOn = !m_soundOn;
    soundEvent(m_soundOn ? 1 : 0);
}

void SettingsPart::keepVolumes()
{
    m_saving.once(savingDelay, [this] { app().getAudioModule().saveVolume(); });
    emit volumesChanged();
}

void SettingsPart::changAccount()
{
    const auto logOut = [this] { app().exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT); };
    // The logout hangs on the question's left button alone; if the box can't be added, nothing
    // happens.
    if (PartBase *question = addPart(PanelId::TipBox))
        question->activate(TipsInfo{.info_txt = text("change_account_tips"), .left_click = logOut});
}

void SettingsPart::linkFuWu()
{
    app().bridge().openUrl(app().deployment().web.webSite + termsPage);
}
