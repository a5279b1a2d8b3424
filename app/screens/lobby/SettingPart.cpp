/*
 * Turns presses in the settings dialog into calls on the audio module, the share function, the
 * language part and the exit from the account. No copy of the levels is kept here: the getters ask
 * the audio module each time. A change is therefore made there first, and saveVolume() then emits
 * switched() so that QML reads both switches again.
 */
#include "screens/lobby/SettingPart.h"

#include "device/audio/AudioManager.h"
#include "model/setup/Deployment.h"
#include "model/texts/LangUtil.h"
#include "shell/MyApp.h"
#include "shell/Sharing.h"

SettingPart::SettingPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/SettingLayer", Place::Dialog);
}

bool SettingPart::isMusicOn() const
{
    return app().getAudioModule().getMusic() > 0;
}

bool SettingPart::isSoundOn() const
{
    return app().getAudioModule().getVolume() > 0;
}

QString SettingPart::language() const
{
    const QList<LangUtil::Language> offered = app().texts().offered();
    // A current language that is not on offer gives an empty name.
    const auto current = std::ranges::find(offered, app().texts().langType(), &LangUtil::Language::key);
    return current == offered.end() ? QString() : current->name;
}

void SettingPart::onMusicClick()
{
    click();
    // Any level above 0 counts as on, so a press takes it to 0 and the next one to 1, whatever it
    // was before.
    app().getAudioModule().setMusic(isMusicOn() ? 0 : 1);
    saveVolume();
}

void SettingPart::onSoundClick()
{
    click();
    app().getAudioModule().setVolume(isSoundOn() ? 0 : 1);
    saveVolume();
}

void SettingPart::onShareClick()
{
    click();
    shareLink(*this, {.title = text("lobby_share_title"),
                      .description = text("lobby_share_content"),
                      .image = app().deployment().shareBanner});
}

void SettingPart::onTermsClick()
{
    click();
    showToast(text("is_not_open"));
}

void SettingPart::onLangClick()
{
    click();
    openPart("LangChoicePart", LangChoice{});
}

void SettingPart::onLogoutClick()
{
    click();
    showTips({.title_txt = text("change_account"),
              .info_txt = text("change_account_tips"),
              .left_btn_text = text("sure"),
              .right_btn_text = text("cancel"),
              .left_click = [&app = app()] { app.exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT); }});
}

void SettingPart::saveVolume()
{
    app().getAudioModule().saveVolume();
    emit switched();
}
