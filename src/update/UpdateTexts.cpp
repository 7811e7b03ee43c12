/*
 * Starts from the English defaults and overwrites what the given language has; a code that matches
 * no branch leaves everything in English.
 */
#include "update/UpdateTexts.h"

UpdateTexts UpdateTexts::in(const std::string& language)
{
    UpdateTexts texts;
    if (language == "cn") {
        // The list fills the fields in the order of their declaration, so reordering them would
        // mix up the texts. It ends before UPDATE_NOT_SAVED, which is set on its own.
        texts = {"再按一次退出", "游戏初始化", "初始化...", "初始化失败", "初始化完成", "服务器数据错误！"};
        texts.UPDATE_NOT_SAVED = "无法保存更新。存储空间已满？";
    } else if (language == "tw") {
        // The first entry hands on the English default.
        texts = {texts.UPDATE_EXIT, "遊戲初始化", "初始化...", "初始化失败", "初始化完成", "服务器数据错误!"};
        texts.UPDATE_NOT_SAVED = "無法儲存更新。儲存空間已滿？";
    } else if (language == "ar") {
        texts.UPDATE_EXIT = "انقر مرة أخرى للخروج";
        texts.UPDATE_NOT_SAVED = "تعذّر حفظ التحديث. هل مساحة التخزين ممتلئة؟";
    } else if (language == "in") {
        texts.UPDATE_EXIT = "Sentuh lagi untuk keluar";
        texts.UPDATE_NOT_SAVED = "Pembaruan tidak dapat disimpan. Apakah penyimpanan penuh?";
    }
    return texts;
}
