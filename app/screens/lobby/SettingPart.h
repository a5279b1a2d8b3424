#pragma once

#include "shell/PartBase.h"

/// Music and sound effects, sharing the game, the language, and logging out.
class SettingPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool musicOn READ isMusicOn NOTIFY switched)
    Q_PROPERTY(bool soundOn READ isSoundOn NOTIFY switched)
    Q_PROPERTY(QString language READ language CONSTANT)

public:
    explicit SettingPart(PartBase *owner);

    bool isMusicOn() const;
    bool isSoundOn() const;
    /// In its own words.
    QString language() const;

public slots:
    void onMusicClick();
    void onSoundClick();
    void onShareClick();
    /// No row leads here.
    void onTermsClick();
    void onLangClick();
    void onLogoutClick();

signals:
    void switched();

private:
    void saveVolume();
};
