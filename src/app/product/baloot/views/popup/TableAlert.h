#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

namespace baloot {

/// Questions and notices around a table. The popup's handler gets the answer, and removes the popup:
///
///     auto* question = scene.add(std::make_unique<TableAlert>("ExitRoom"), 125);
///     question->setClickHandle([=](int answer) { question->remove(); if (answer == TableAlert::Sure) leave(); });
///
/// | kind | |
/// | --- | --- |
/// | ExitRoom, ExitRoomRace | leave the table, or the tournament? |
/// | MatchBegin | the tournament begins in `seconds`: play? Closes when the time is up or the tournament is cancelled |
/// | MatchBeginAtTable | as MatchBegin, with the warning that leaving this table costs the stake |
/// | Warning | a notice with one button |
class TableAlert : public PopUpBaseMask {
public:
    /// `Closed`: by the back key, which decides nothing.
    enum Answer { Cancel = 0, Sure = 1, Closed = 2 };

    explicit TableAlert(std::string kind, long long seconds = 0);

    void onBack() override { onClickHandle(Closed); }
    bool isPastime() const override;

protected:
    void onEnter() override;

private:
    struct Words;
    static const Words& wordsOf(const std::string& kind);
    void showButtons(const Words& words);
    void showButton(const char* name, const std::string& key, Answer answer);
    void showMessage();
    void showTime() const;
    void onSecond();
    void followTournament();

    const std::string kind_;
    long long left_;
    Node* layout_ = nullptr;
    Node* panel_ = nullptr;
};

} // namespace baloot
