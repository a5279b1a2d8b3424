/*
 * Takes the taps on the table's menu. Music and effects are switched here, directly on the audio
 * module, and saved at once. Apart from the tap that just closes the menu, the others are passed
 * on to the table's commands, panels, seating or buy-ins. Room management, settings and standing
 * up also close the menu, while pause, start, rules, dissolve and exit don't close it here.
 */
#include "table/panels/menu/TableMenuPart.h"

#include "device/audio/AudioManager.h"
#include "shell/MyApp.h"
#include "table/TablePart.h"

TableMenuPart::TableMenuPart(PartBase *owner) : TablePanelPart(owner, "TableMenuNode")
{
    // Each comes to stand where the other was: a second tap would undo the first.
    connect(table().room(), &TableRoom::changed, this, [this, wasPaused = table().room()->isPaused()]() mutable {
        const bool isPaused = table().room()->isPaused();
        // The signal doesn't tell what has changed in the room. The exchange stores the new state
        // and compares it with the one before, so a button rests only when the pause really flips;
        // after a pause that is the start button.
        if (std::exchange(wasPaused, isPaused) != isPaused)
            rest(isPaused ? "lang_btn_start" : "lang_btn_pause");
    });
}

bool TableMenuPart::isMusicOn() const
{
    return app().getAudioModule().getMusic() > 0;
}

bool TableMenuPart::areEffectsOn() const
{
    return app().getAudioModule().getVolume() > 0;
}

// A query in spite of its name: it changes nothing and plays no click.
bool TableMenuPart::isOnMenuDownButtonClick() const
{
    return !table().room()->Creater() && table().hand()->readyState();
}

void TableMenuPart::OnMenuUpButtonClick()
{
    click();
    deactivate();
}

void TableMenuPart::OnRoomManageButtonClick()
{
    click();
    table().incomingBuyIns()->OnRoomManageButtonClick();
    deactivate();
}

void TableMenuPart::OnPauseButtonClick()
{
    click();
    table().commands()->OnPauseButtonClick();
}

void TableMenuPart::OnPauseToStartClick()
{
    click();
    table().commands()->pauseToStart();
}

void TableMenuPart::OnSoundButtonClick()
{
    click();
    // The earlier level isn't kept: whatever it was, switching off and on again leaves it at 1.
    app().getAudioModule().setMusic(isMusicOn() ? 0 : 1);
    saveSwitches();
}

void TableMenuPart::OnVoiceButtonClick()
{
    click();
    app().getAudioModule().setVolume(areEffectsOn() ? 0 : 1);
    saveSwitches();
}

void TableMenuPart::OnRuleButtonClick()
{
    click();
    table().commands()->OnRuleButtonClick();
}

void TableMenuPart::OnSettingButtonClick()
{
    click();
    table().panels()->OnSettingButtonClick();
    deactivate();
}

void TableMenuPart::OnStandUpButtonClick()
{
    click();
    table().seating()->OnStandUpButtonClick();
    deactivate();
}

void TableMenuPart::OnDissolveButtonClick()
{
    click();
    table().commands()->OnDissolveButtonClick();
}

void TableMenuPart::OnExitButtonClick()
{
    click(Sound::Close);
    table().commands()->OnExitButtonClick();
}

void TableMenuPart::saveSwitches()
{
    app().getAudioModule().saveVolume();
    // One signal serves both switches, so either tap makes musicOn and effectsOn be read again.
    emit switched();
}
