#pragma once

#include "table/panels/TablePanelPart.h"

/// The menu under the table's menu button. The two switches are its own; the table carries out the rest.
class TableMenuPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_MOC_INCLUDE("table/TablePart.h")
    Q_PROPERTY(TablePart *table READ tablePart CONSTANT)
    Q_PROPERTY(bool musicOn READ isMusicOn NOTIFY switched)
    Q_PROPERTY(bool effectsOn READ areEffectsOn NOTIFY switched)

public:
    explicit TableMenuPart(PartBase *owner);

    TablePart *tablePart() const { return &table(); }
    bool isMusicOn() const;
    bool areEffectsOn() const;
    /// He is a guest in a room where no hand has started yet.
    bool isOnMenuDownButtonClick() const;

public slots:
    void OnMenuUpButtonClick();
    void OnRoomManageButtonClick();
    void OnPauseButtonClick();
    void OnPauseToStartClick();
    void OnSoundButtonClick(); ///< switches the music
    void OnVoiceButtonClick(); ///< switches the effects
    void OnRuleButtonClick();
    void OnSettingButtonClick(); ///< has no line in the menu
    void OnStandUpButtonClick();
    void OnDissolveButtonClick();
    void OnExitButtonClick();

signals:
    void switched();

private:
    void saveSwitches();
};
