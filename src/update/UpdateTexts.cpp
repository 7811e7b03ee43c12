#include "update/UpdateTexts.h"

UpdateTexts UpdateTexts::in(const std::string& language)
{
    UpdateTexts texts;
    if (language == "cn")
        texts = {"再按一次退出", "游戏初始化", "初始化...", "初始化失败", "初始化完成", "服务器数据错误！"};
    else if (language == "tw")
        texts = {texts.UPDATE_EXIT, "遊戲初始化", "初始化...", "初始化失败", "初始化完成", "服务器数据错误!"};
    else if (language == "ar")
        texts.UPDATE_EXIT = "انقر مرة أخرى للخروج";
    else if (language == "in")
        texts.UPDATE_EXIT = "Sentuh lagi untuk keluar";
    return texts;
}
