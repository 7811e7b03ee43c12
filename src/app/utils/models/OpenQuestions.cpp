#include "app/utils/models/OpenQuestions.h"

#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>

void OpenQuestions::add(int command, std::vector<int> answers, bool isLasting)
{
    if (answers.empty())
        return;
    questions_.push_back({++count_, command, isLasting, Stage::get().time() + kPatience, std::move(answers)});
    wait();
}

int OpenQuestions::hear(int message)
{
    for (Question& question : questions_)
        if (std::count(question.answers.begin(), question.answers.end(), message)) {
            question.answers.clear();
            wait();
            return question.number;
        }
    return 0;
}

void OpenQuestions::close(int number)
{
    removeIf([=](const Question& question) { return question.number == number; });
}

void OpenQuestions::forgetTurn()
{
    removeIf([](const Question& question) { return !question.isLasting; });
}

void OpenQuestions::clear()
{
    removeIf([](const Question&) { return true; });
}

bool OpenQuestions::has(int command) const
{
    return std::any_of(questions_.begin(), questions_.end(),
                       [=](const Question& question) { return question.command == command; });
}

template <class Condition> void OpenQuestions::removeIf(Condition condition)
{
    questions_.erase(std::remove_if(questions_.begin(), questions_.end(), condition), questions_.end());
    wait();
}

void OpenQuestions::wait()
{
    patience_.stop();
    const auto next = std::find_if(questions_.begin(), questions_.end(),
                                   [](const Question& question) { return !question.answers.empty(); });
    if (next == questions_.end())
        return;
    patience_ = Stage::get().scheduler().once([this, command = next->command] { notify(onSilence, command); },
                                              float(next->end - Stage::get().time()));
}
