/*
 * Gives names relative to the sounds folder for effects, music and spoken lines, and turns such a
 * name into a place on the disk with path(). Effects and music come from fixed lists without a
 * look at the disk, so a caller that must know whether the file is there has to check. Spoken
 * lines are checked here, on each call.
 */
#include "device/audio/SoundFiles.h"

#include "model/setup/Assets.h"

#include <QDir>
#include <QFile>
#include <QMap>

QStringList SoundFiles::of(Sound sound)
{
    static const QMap<Sound, QStringList> files{
        {Sound::Click, {"effects/click.wav"}},
        {Sound::Confirm, {"effects/confirm.wav"}},
        {Sound::Close, {"effects/close.wav"}},
        {Sound::DialogOpen, {"effects/dialog-open.wav"}},
        {Sound::PageIn, {"effects/page-in.wav"}},
        {Sound::PageOut, {"effects/page-out.wav"}},
        {Sound::Refuse, {"effects/refuse.wav"}},
        {Sound::Notice, {"effects/notice.wav"}},
        {Sound::SitDown, {"effects/sit-down.wav"}},
        {Sound::BuyInNeeded, {"effects/buy-in-needed.wav"}},
        {Sound::BuyInAsked, {"effects/buy-in-asked.wav"}},
        {Sound::BuyInAgreed, {"effects/buy-in-agreed.wav"}},
        {Sound::HandBegin, {"effects/hand-begin.wav"}},
        {Sound::CardDeal, {"effects/card-deal-1.wav", "effects/card-deal-2.wav", "effects/card-deal-3.wav"}},
        {Sound::CardTurn, {"effects/card-turn.wav"}},
        {Sound::CardsSee, {"effects/cards-see.wav"}},
        {Sound::CardsFold, {"effects/cards-fold.wav"}},
        {Sound::CardsShow, {"effects/cards-show.wav"}},
        {Sound::SideShow, {"effects/side-show.wav"}},
        {Sound::CompareWon, {"effects/compare-won.wav"}},
        {Sound::CompareLost, {"effects/compare-lost.wav"}},
        {Sound::YourTurn, {"effects/your-turn.wav"}},
        {Sound::TimeLow, {"effects/time-low.wav"}},
        {Sound::ChipThrow, {"effects/chip-throw.wav"}},
        {Sound::ChipsGather, {"effects/chips-gather.wav"}},
        {Sound::PotCount, {"effects/pot-count.wav"}},
        {Sound::PotWon, {"effects/pot-won.wav"}},
    };
    // A sound without an entry, such as None, gives an empty list.
    return files.value(sound);
}

QString SoundFiles::of(Music music)
{
    return music == Music::Lobby ? "music/lobby.ogg" : "music/table.ogg";
}

QString SoundFiles::of(Speaker speaker, const QString &line)
{
    // Both values go in with one arg() call, so a "%1" inside the line would not be replaced in
    // turn.
    const QString file = QString("voices/%1-%2.wav").arg(speaker == Speaker::Woman ? "woman" : "man", line);
    // A slash could lead out of the voices folder, so such a line is refused before the disk is
    // asked.
    return !line.contains('/') && QFile::exists(path(file)) ? file : QString();
}

QString SoundFiles::path(const QString &file)
{
    // An absolute path passes unchanged, so callers may also play files from outside the sounds
    // folder.
    return QDir::isAbsolutePath(file) ? file : assetPath("sounds/" + file);
}
