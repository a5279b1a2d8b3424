/*
 * Builds the table from sound names to file paths. The effects are written out, while the spoken
 * calls are put together from a speaker and a call; the finished map is kept for later callers.
 */
#include "model/setup/AudioResourceConfig.h"

#include <QStringList>

namespace {

/// What both speakers say: the twelve phrases and the name of each suited tile.
QStringList commonCalls()
{
    // Twelve phrases and three suits of nine make 39 calls for each speaker.
    QStringList calls;
    for (int phrase = 1; phrase <= 12; ++phrase)
        calls << QString::number(phrase);
    for (const char *suit : {"tiao", "tong", "wan"}) {
        for (int rank = 1; rank <= 9; ++rank)
            calls << "g_" + QString::number(rank) + suit;
    }
    return calls;
}

QMap<QString, QString> makePaths()
{
    QMap<QString, QString> paths{
        {"BTN_CLICK", "res/sound/Button32.mp3"},
        {"CONFIRM", "res/sound/confirm.mp3"},
        {"DAPAI", "res/sound/dapai.wav"},
        {"EFFECT_HU", "res/sound/effect_hu.mp3"},
        {"LOST", "res/sound/lost.mp3"},
        {"RECEVIEMSG", "res/sound/ReceiveMsg.mp3"},
        {"SC_BGM0", "res/sound/sc_bgm0.mp3"},
        {"UPLINE", "res/sound/Upline.mp3"},
        {"WIN", "res/sound/win.mp3"},
        {"WIN_PRIZE", "res/sound/win_prize.mp3"},
    };
    const auto addSpeaker = [&paths](const QString &speaker, const QStringList &calls) {
        // Only the key is put in capitals: "female" and "g_3tong" give FEMALE_G_3TONG for
        // res/sound/female/g_3tong.mp3.
        for (const QString &call : calls)
            paths[(speaker + '_' + call).toUpper()] = "res/sound/" + speaker + '/' + call + ".mp3";
    };
    addSpeaker("man", commonCalls());
    addSpeaker("female", commonCalls());
    // These are added for one speaker only, so there is a FEMALE_HU but no MAN_HU.
    addSpeaker("female", {"chi", "gang0", "gangkai0", "hu", "hu1", "peng0", "zi1", "zi2", "zi3", "zi4", "zi5", "zi6",
                          "zi7", "zimo0", "zimo111"});
    return paths;
}

} // namespace

const QMap<QString, QString> &AudioResourceConfig()
{
    static const QMap<QString, QString> paths = makePaths();
    return paths;
}
