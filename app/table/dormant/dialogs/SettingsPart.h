#pragma once

#include "table/panels/TablePanelPart.h"

/// The settings at the table, activated with TableSettingsData. A switch sets its volume to all or nothing; a slider
/// leaves its switch alone. The volumes are those of the menu and the lobby.
class SettingsPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString photo READ photo NOTIFY changed)
    Q_PROPERTY(QString playerId READ playerId NOTIFY changed)
    Q_PROPERTY(QString version READ version NOTIFY changed)
    Q_PROPERTY(bool changeBtnVisible READ isChangeBtnVisible NOTIFY changed)
    Q_PROPERTY(bool musicOn READ isMusicOn NOTIFY volumesChanged)
    Q_PROPERTY(bool soundOn READ isSoundOn NOTIFY volumesChanged)
    Q_PROPERTY(double musicVolume READ musicVolume NOTIFY volumesChanged)
    Q_PROPERTY(double effectVolume READ effectVolume NOTIFY volumesChanged)

public:
    explicit SettingsPart(PartBase *owner) : TablePanelPart(owner, "SettingsLayer") {}

    void setChangeBtnVisible(bool isVisible);
    void ShowChangeAccount(bool show) { setChangeBtnVisible(show); }
    void SetVersion(const QString &version);

    QString name() const;
    QString photo() const;
    QString playerId() const;
    QString version() const { return m_version; }
    bool isChangeBtnVisible() const { return m_changeBtnVisible; }
    bool isMusicOn() const { return m_musicOn; }
    bool isSoundOn() const { return m_soundOn; }
    /// From 0 to 1.
    double musicVolume() const;
    double effectVolume() const;

public slots:
    // The switches, then the sliders
    void MusicEvent();
    void SoundEvent();
    void musicEvent(double volume);
    void soundEvent(double volume);

    void ChangeAccountClick();
    // The terms of service and the privacy policy. The layout has no control for them.
    void FuWuClick();
    void YinSiClick();

signals:
    void changed();
    void volumesChanged();

private:
    void prepare(const std::any &data) override;
    void onDeactivate() override;
    void changeMusicState();
    void changeSoundState();
    void keepVolumes();
    void changAccount();
    void linkFuWu();
    void linkYinSi() { linkFuWu(); } // one page holds both

    QString m_version;
    bool m_changeBtnVisible = true;
    bool m_musicOn = false;
    bool m_soundOn = false;
    Timer m_saving;
};
