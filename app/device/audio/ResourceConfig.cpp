/*
 * Builds one map from cue names to key, file and channel, filled on the first call of
 * ResourceConfig() and shared from then on. The add functions each cover a group of cues and get
 * their entries from cueOf(), which takes a borrowed file if there is one and otherwise derives a
 * name from the key. They assign by name, so a name used twice would keep only its last entry.
 * Names are case-sensitive, and some differ in nothing else, such as "manQuanYa" and "manquanya".
 */
#include "device/audio/ResourceConfig.h"

#include "device/audio/SoundFiles.h"

namespace {

using Cues = QMap<QString, Cue>;

struct Effect {
    QString cue;
    // An entry that names no sound, such as {"rollDice"}, keeps None and so ends up with a file
    // named after its key.
    Sound sound = Sound::None;
};

/// `cue` follows "man" or "woman"; `line` is one of the recorded ones.
struct VoiceLine {
    QString cue;
    QString line = {};
};

// An empty `borrowed` means that the cue has a file of its own: SOUND_CAR_FERRARI gives
// "cues/sound_car_ferrari.wav", and MUSIC_MILLION_JIESUANBG on the music channel gives
// "cues/music_million_jiesuanbg.ogg". The channel decides the ending of such a name only; a
// borrowed file keeps its own.
Cue cueOf(const QString &key, const QString &borrowed, Cue::Channel channel = Cue::Channel::Effect)
{
    const QString own = "cues/" + key.toLower() + (channel == Cue::Channel::Effect ? ".wav" : ".ogg");
    return {key, borrowed.isEmpty() ? own : borrowed, channel};
}

/// A key ends in the cue's name, without the `prefix` that the names of its group share.
void addEffects(Cues &cues, const QString &group, const QString &prefix, const QList<Effect> &effects)
{
    for (const auto &[cue, sound] : effects) {
        // "millionBet" without "million" becomes SOUND_MILLION_BET, while "throwCoins" lacks the
        // prefix "roll" and stays whole as SOUND_ROLLDICE_THROWCOINS. Case is ignored because one
        // group mixes "goldShark" and "goldshark".
        const QString item = cue.startsWith(prefix, Qt::CaseInsensitive) ? cue.mid(prefix.size()) : cue;
        // value(0) gives an empty string for None, which has no files, where first() would need at
        // least one. Of the three variants of CardDeal a cue gets the first only.
        cues[cue] = cueOf("SOUND_" + group + '_' + item.toUpper(), SoundFiles::of(sound).value(0));
    }
}

void addCardGames(Cues &cues)
{
    using enum Sound;
    // clang-format off
    addEffects(cues, "PUBLIC", {}, {
        {"clickbtn", Click}, {"close", Close}, {"leave", PageOut}, {"popup", DialogOpen}, {"selfOperator", YourTurn},
        {"sevenLogin", Notice}, {"sit", SitDown}});
    // The group goes into the key as it is written and only the cue is put in capitals, so "bipai"
    // has the key SOUND_GameING_BIPAI.
    addEffects(cues, "GameING", {}, {
        {"bipai", SideShow}, {"bipaiSuccess", CompareWon}, {"bipaiFailed", CompareLost}, {"sendPoke", CardDeal},
        {"fanpai", CardTurn}, {"putChip", ChipThrow}, {"giveUp", CardsFold}, {"receiveTimeReward", PotCount},
        {"turnOperation", YourTurn}, {"chipToWinner", ChipsGather}, {"yijusuccess", PotWon}, {"last3", TimeLow},
        {"Gamesit", SitDown}});
    addEffects(cues, "MILLION", "million", {
        {"millionpopup", DialogOpen}, {"millioncountDown3", TimeLow}, {"millionClick", Click},
        {"millionBet", ChipThrow}, {"millionthrowCoins", ChipThrow}, {"millionSendPoke", CardDeal},
        {"millionFlipCards", CardTurn}, {"millionClose", Close}, {"millionstartBet", HandBegin},
        {"millionstartBetTime", YourTurn}, {"millionxiansendgold", ChipsGather},
        {"millionzhuangSendgold", ChipsGather}});
    // clang-format on
}

void addOtherGames(Cues &cues)
{
    using enum Sound;
    // clang-format off
    addEffects(cues, "ROLLDICE", "roll", {
        {"rollPopup", DialogOpen}, {"rollcountdown", TimeLow}, {"rollClick", Click}, {"rollBet", ChipThrow},
        {"throwCoins", ChipThrow}, {"rollClose", Close}, {"jiesuanBg", PotCount}, {"startBet", HandBegin},
        {"xiansendgold", ChipsGather}, {"rollDice"}});
    addEffects(cues, "GOLDSHARK", "goldshark", {
        {"goldSharkPopup", DialogOpen}, {"goldSharkCountDown3", TimeLow}, {"goldSharkClickBtn", Click},
        {"goldSharkanimalBet", ChipThrow}, {"goldSharkBet", ChipThrow}, {"goldSharkFanDaAnimal"},
        {"goldSharkFlyGold", ChipsGather}, {"goldSharkHighSpeed"}, {"goldsharkDove"}, {"goldsharkClose", Close},
        {"goldsharkMonkey"}, {"goldsharkGoldShark"}, {"goldsharkStartTurn"}, {"goldsharkPeacock"}, {"goldsharkEagle"},
        {"goldsharkLion"}, {"goldsharkStopBet"}, {"goldsharkRabbit"}, {"goldsharkPanda"},
        {"goldsharkBetSureAnimal", Confirm}, {"goldsharkSwallow"}, {"goldsharkSilverShark"},
        {"goldsharkStopTurnLight"}});
    addEffects(cues, "GIFTSOUND", "gift", {{"giftPlane"}, {"giftKiss"}, {"giftGoldBar"}, {"giftGun"}, {"giftBomb"}});
    addEffects(cues, "CAR", {}, {
        {"motorcycle"}, {"publicSoarTeam"}, {"BMWX3"}, {"landRover"}, {"lamborghini"}, {"porsche911"}, {"bentley"},
        {"ferrari"}, {"bugattiveyron"}});
    // clang-format on
}

void addMusic(Cues &cues)
{
    const auto looping = [](const QString &key, const QString &borrowed = {}) {
        return cueOf(key, borrowed, Cue::Channel::Music);
    };
    const QString atTable = SoundFiles::of(Music::Table);
    // Both names get the same entry, with one key between them.
    cues["wxhhBG"] = cues["millionBG"] = looping("MUSIC_MILLION_BG", atTable);
    cues["millionjiesuanBg"] = looping("MUSIC_MILLION_JIESUANBG");
    cues["millionjiesuanBgYx"] = looping("MUSIC_MILLION_JIESUANBGYX");
    cues["goldsharkJiesuanBg"] = looping("MUSIC_GOLDSHARK_JIESUANBG");
    cues["goldsharkBetBg"] = looping("MUSIC_GOLDSHARK_BETBG", atTable);
    cues["goldsharkTurnLightBg"] = looping("MUSIC_GOLDSHARK_TURNLIGHTBG");
    cues["goldsharkJump"] = looping("MUSIC_GOLDSHARK_SHARKJUMP");
    // An effect on a music channel: it plays once in place of the looping track. first() needs a
    // list that isn't empty, which YourTurn has.
    cues["startBetTime"] =
        cueOf("MUSIC_ROLLDICE_STARTBETTIME", SoundFiles::of(Sound::YourTurn).first(), Cue::Channel::MusicOnce);
}

void addVoices(Cues &cues, Speaker speaker)
{
    const bool isWoman = speaker == Speaker::Woman;
    const QString who = isWoman ? "woman" : "man";
    const QString group = "SOUND_PEIYIN_" + who.toUpper() + '_';
    const auto add = [&](const QString &subGroup, const QList<VoiceLine> &lines) {
        // For a woman, {"fapai", "begin"} in ZHUNBEI becomes the cue "womanfapai" with the key
        // SOUND_PEIYIN_WOMAN_ZHUNBEI_FAPAI. It plays "voices/woman-begin.wav" if that file exists
        // while the map is built, and otherwise the file named after the key; a recording added
        // later isn't noticed until the next start.
        for (const auto &[cue, line] : lines)
            cues[who + cue] = cueOf(group + subGroup + '_' + cue.toUpper(), SoundFiles::of(speaker, line));
    };
    // clang-format off
    add("ZHUNBEI", {{"fapai", "begin"}, {"kuaifapai", "chat-1"}});
    add("JIAZHU", {{"JiaZhu", "raise"}, {"ZaiJiaDian", "raise-line-2"}});
    add("GENZHU", {
        {"genzhu", "chaal"}, {"haigen", "call-line-1"}, {"haiyaogen", "call-line-2"}, {"zaigen", "call-line-3"}});
    add("KANPAI", {{"kanpai", "look-line-1"}, {"kanpailou", "look-line-2"}});
    // The spelling depends on the speaker, so a lookup needs "womanwandade" but "manWandade". The
    // keys are in capitals and don't show the difference.
    add("QUANYA", {{isWoman ? "wandade" : "Wandade"}, {isWoman ? "Quanya" : "QuanYa"}});
    add("BIPAI", {{"bipai", "compare-line-1"}, {"henibi", "compare-line-2"}});
    add("TUOGUAN", {{"nigenwojiugen"}});
    add("FANGQI", {{"buwanla", "pack-line-1"}, {"fangqi", "pack"}});
    add("QUICKCHAT", {
        {"gendaodi"}, {"genxiagangen"}, {"hedonghexi"}, {"geihaopai"}, {"mendaodi", "chat-2"}, {"aikanpai"},
        {"huopin"}, {"kuaixiazhu", "chat-1"}, {"jiechewan"}, {"xiaosile"}, {"yunqicha"}, {"buyaoqifuwo"},
        {"bunengwanshua"}, {"touhaoyun"}});
    add("BIAOQING", {
        {"lihai"}, {"quanya"}, {"yueme"}, {"heihei"}, {"xiexie"}, {"wuwu"}, {"ao"}, {"xinsui"}, {"jiayou"}, {"wocao"},
        {"weiqu"}, {"baochou"}});
    // clang-format on

    const QString props = isWoman ? group + "DAOJU_" : group;
    // These three don't go through add(), because their keys aren't made from the cue: "huanpai"
    // ends in WOHUANPAI, and only the woman's keys have DAOJU_ in the middle.
    cues[who + "jinzhibipai"] = cueOf(props + "JINZHIHEWOBIPAI", {});
    cues[who + "hewobi6"] = cueOf(props + "XIANGHEWOBI6", {});
    cues[who + "huanpai"] = cueOf(props + "WOHUANPAI", {});
}

} // namespace

const QMap<QString, Cue> &ResourceConfig()
{
    // A local static is initialised once, even if several threads come first together, and the
    // returned reference stays valid until the program ends.
    static const Cues all = [] {
        Cues cues;
        addCardGames(cues);
        addOtherGames(cues);
        addMusic(cues);
        addVoices(cues, Speaker::Man);
        addVoices(cues, Speaker::Woman);
        return cues;
    }();
    return all;
}
