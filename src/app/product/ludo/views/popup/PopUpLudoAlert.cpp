#include "app/product/ludo/views/popup/PopUpLudoAlert.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"

#include <map>

struct PopUpLudoAlert::Texts {
    std::string title, message;
    std::string sure = "YES", cancel = "NO";
    bool oneButton = false;
};

namespace {

constexpr float kTitleWidth = 390;
constexpr float kCaptionWidth = 180;

std::string aboutNextLevel(const std::string& text)
{
    const UserData& user = *app->userData;
    const int experience = int(user.getExp());
    const std::string level = std::to_string(user.getLevel() + 1);
    return fillMarkers(text, {{"XP_COUNT", std::to_string(LudoConfigHelp::getCurExp(experience).missing)},
                              {"LEVEL", level},
                              {"RANK", LudoConfigHelp::getTip("CHENG_HAO" + level)},
                              {"DIAMONDS", std::to_string(LudoConfigHelp::getDiamonds(experience))}});
}

} // namespace

const PopUpLudoAlert::Texts* PopUpLudoAlert::textsOf(const std::string& kind)
{
    static const std::map<std::string, Texts> all{
        {"ExitRoom", {"EXIT_QUES", "GAME_END_WARN_NORMAL"}},
        {"ExitRoomNormal", {"EXIT_QUES", "GAME_END_WARN_NORMAL"}},
        {"ExitTeam", {"EXIT_QUES", "TT_EXIT_WARN_1"}},
        {"ExitTeamMatch", {"EXIT_QUES", "LOSE_TEAM_FEES"}},
        {"SaveQuit", {"SAVE_N_QUIT", "GAME_SAVED_WARN"}},
        {"SavedGame", {"SAVED_GAME", "SAVED_WARN"}},
        {"Tip", {"", "TIPS_REMOVE_PLAYER"}},
        {"KillEnter", {"KILL_TO_ENTER", "SYMBOL_NOENTRY", "OK", "", true}},
        {"LevelUp", {"HOW_LEVEL_UP", "LEVEL_UP_INSTRUCT", "THANKS", "", true}},
        {"REMOVE_PLAYER", {"REMOVE_PLAYER", "REMOVE_PLAYER_QUES"}},
        {"REMOVE_TEAM_PLAYER", {"REMOVE_PLAYER", "REMOVE_TEAM_PLAYER_QUES"}},
        {"NOT_ENOUGH_POTIONS", {"NOT_ENOUGH_POTIONS", "UNDO_CONFIRM_MESSAGE"}},
        {"GUIDE_REQUEST", {"GUIDE", "LUDO_GUID_DIALOGUE0"}},
    };
    auto found = all.find(kind);
    return found == all.end() ? nullptr : &found->second;
}

PopUpLudoAlert::PopUpLudoAlert(std::string kind, std::string subject)
    : PopUpBaseMask(kDark), alert_etype_(std::move(kind)), subject_(std::move(subject))
{
}

void PopUpLudoAlert::ask(Node& parent, Ref<Node>& open, std::string kind, std::function<void(int)> onAnswer,
                         std::string subject)
{
    constexpr int kZ = 101;
    KW::remove(open);
    auto* question = parent.add(std::make_unique<PopUpLudoAlert>(std::move(kind), std::move(subject)), kZ);
    question->setClickHandle([question, onAnswer = std::move(onAnswer)](int answer) {
        question->remove();
        notify(onAnswer, answer);
    });
    open = question;
}

bool PopUpLudoAlert::isPastime() const
{
    const Texts* texts = textsOf(alert_etype_);
    return texts && texts->oneButton;
}

void PopUpLudoAlert::onEnter()
{
    panel_ = add(Layout::loadPopup("layout/ludo/Layer_Ludo_Alert_Exit.csb"))->find("Alert_Exit_Game");
    GlobalPopViewAction(panel_);
    addClickEventListener(panel_->find("btn_sure"), [this] { onClickHandle(1); });
    addClickEventListener(panel_->find("btn_cancel"), [this] { onClickHandle(0); });
    panel_->find("btn_cancel")->needsPause = alert_etype_ == "SavedGame"; // NO deletes the saved match
    const Texts* texts = textsOf(alert_etype_);
    if (!texts)
        return;
    showTexts(*texts);
    if (texts->oneButton)
        keepOnly("btn_sure", "btn_cancel");
}

void PopUpLudoAlert::showTexts(const Texts& texts)
{
    showText(*panel_, "title_text", LudoConfigHelp::getTip(texts.title), kTitleWidth);
    const auto* title = panel_->find<Label>("title_text");
    title->parent()->setVisible(!title->text().empty());

    std::string message = LudoConfigHelp::getTip(texts.message);
    if (alert_etype_ == "ExitRoom")
        message += LudoConfigHelp::getTip("LOSE_ENTRY_FEE");
    if (alert_etype_ == "LevelUp")
        message = aboutNextLevel(message);
    if (!subject_.empty())
        message = subject_ + "\n" + message;
    showText(*panel_, "ttf_content", message);

    for (const auto& [button, key] : {std::pair("btn_sure", texts.sure), std::pair("btn_cancel", texts.cancel)})
        showText(*panel_, button, LudoConfigHelp::getTip(key), kCaptionWidth);
}

void PopUpLudoAlert::keepOnly(const char* button, const char* other)
{
    panel_->find(other)->setVisible(false);
    Node* kept = panel_->find(button);
    kept->setPosition(panel_->size().width / 2, kept->position().y);
}
