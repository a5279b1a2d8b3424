#pragma once

/// The kinds and limits of what is said at a table, as client and hall both know them.
namespace TableTalk {

/// The `msgType` of a TalkingInGameMsg.
enum Kind { Phrase = 0, Face = 1, TypedText = 2, Clip = 3 };

inline constexpr int TEXT_NUM = 7;     ///< quick phrases for each sex
inline constexpr int FACE_NUM = 20;    ///< emoji
inline constexpr int longestText = 30; ///< typed, in code points
inline constexpr int fewestClipBytes = 40;

} // namespace TableTalk
