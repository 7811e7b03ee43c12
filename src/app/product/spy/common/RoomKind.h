#pragma once

namespace spy {

enum RoomKind { SixWriters = 28, EightWriters = 29, SixVoices = 30, EightVoices = 31 };

inline constexpr bool isVoiceRoom(int kind)
{
    return kind == SixVoices || kind == EightVoices;
}
inline constexpr int getSeats(int kind)
{
    return kind == EightWriters || kind == EightVoices ? 8 : 6;
}
inline constexpr const char* getLayout(int kind)
{
    return kind == SixVoices     ? "layout/spy/Scene_Spy_Voice_View.csb"
           : kind == EightVoices ? "layout/spy/Scene_Spy_Voice_View_8.csb"
                                 : "layout/spy/Scene_Spy_Game_View.csb";
}

} // namespace spy
