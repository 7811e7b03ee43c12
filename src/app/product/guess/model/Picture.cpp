#include "app/product/guess/model/Picture.h"

#include "app/utils/common/JsonValues.h"

#include <algorithm>
#include <tuple>

namespace guess {

namespace {

std::vector<Picture::Operation> readOperations(const json& groups)
{
    Picture picture;
    for (const json& group : toList(groups))
        picture.take(group);
    return picture.operations();
}

json writeOperations(const std::vector<Picture::Operation>& operations)
{
    json groups = json::array();
    for (const Picture::Operation& operation : operations)
        groups.push_back(operation.write());
    return groups;
}

} // namespace

bool Picture::Mark::operator==(const Mark& other) const
{
    return std::tie(x, y, fromX, fromY) == std::tie(other.x, other.y, other.fromX, other.fromY);
}

bool Picture::Operation::operator==(const Operation& other) const
{
    return std::tie(kind, size, color, marks) == std::tie(other.kind, other.size, other.color, other.marks);
}

json Picture::Operation::write() const
{
    json records{{kind, size, color}};
    for (const Mark& mark : marks)
        records.push_back(mark.isDot() ? json{mark.x, mark.y} : json{mark.x, mark.y, mark.fromX, mark.fromY});
    return records;
}

// ---- Drawing

void Picture::begin(Operation operation)
{
    ++changes_;
    version_ += operation.kind == Operation::Clear;
    operations_.push_back(std::move(operation));
    if (!isAwaiting())
        settle(operations_.size());
}

/// Forgets the operations that could be redone, since a new one has been drawn. Of the first `end` operations, all but
/// the last kSteps can't be undone any more.
void Picture::settle(size_t end)
{
    undone_.clear();
    if (end > kSteps)
        settled_ = std::max(settled_, end - kSteps);
}

void Picture::add(const Mark& mark)
{
    if (operations_.empty() || !operations_.back().isStroke())
        return;
    ++changes_;
    operations_.back().marks.push_back(mark);
}

void Picture::stretch(int x, int y)
{
    ++changes_;
    Mark& mark = operations_.back().marks.back();
    mark.x = x;
    mark.y = y;
}

void Picture::take(const json& records)
{
    for (const json& record : toList(records)) {
        const std::vector<int> numbers = toIntegers(record);
        if (numbers.size() == 2)
            add({numbers[0], numbers[1], numbers[0], numbers[1]});
        else if (numbers.size() == 4)
            add({numbers[0], numbers[1], numbers[2], numbers[3]});
        else if (numbers.size() == 3 && numbers[0] >= Operation::Pen && numbers[0] <= Operation::Clear)
            begin({numbers[0], numbers[1], numbers[2], {}});
    }
}

// ---- Undoing

int Picture::undoable() const
{
    if (isAwaiting())
        return foreseen().undoable();
    return std::min(int(operations_.size() - settled_), kSteps - int(undone_.size()));
}

int Picture::redoable() const
{
    return isAwaiting() ? foreseen().redoable() : int(undone_.size());
}

void Picture::undo()
{
    size_t end = known();
    if (end > 0) {
        const auto last = operations_.begin() + long(--end);
        undone_.push_back(std::move(*last));
        operations_.erase(last);
        settled_ = std::min(settled_, end);
    }
    endAwaiting(end);
}

void Picture::redo()
{
    size_t end = known();
    if (!undone_.empty()) {
        operations_.insert(operations_.begin() + long(end++), std::move(undone_.back()));
        undone_.pop_back();
    }
    endAwaiting(end);
}

/// Ends the wait for the oldest undo or redo that the server has been asked for, if there is one. `end`: how many of
/// the picture's operations are older than that question.
void Picture::endAwaiting(size_t end)
{
    if (isAwaiting()) {
        const size_t before = known();
        awaited_.erase(awaited_.begin());
        for (Awaited& next : awaited_)
            next.end = next.end - before + end;
    }
    if (known() > end)
        settle(known());
    ++version_;
    ++changes_;
}

void Picture::makeNextChange()
{
    awaited_.front().change == Change::Undo ? undo() : redo();
}

/// Returns the picture as it will be once the server has done all the undos and redos that it has been asked for. The
/// operations are empty, since only their number counts.
Picture Picture::foreseen() const
{
    Picture outline;
    outline.operations_.resize(operations_.size());
    outline.undone_.resize(undone_.size());
    outline.settled_ = settled_;
    outline.awaited_ = awaited_;
    while (outline.isAwaiting())
        outline.makeNextChange();
    return outline;
}

// ---- What it shows

size_t Picture::firstShown() const
{
    size_t first = operations_.size();
    while (first > 0 && operations_[first - 1].kind != Operation::Clear)
        --first;
    return first;
}

int Picture::page() const
{
    const auto change = std::find_if(operations_.rbegin(), operations_.rend(),
                                     [](const Operation& operation) { return operation.kind == Operation::Page; });
    return change == operations_.rend() ? 0 : change->color;
}

bool Picture::hasPenStroke() const
{
    return std::any_of(operations_.begin(), operations_.end(),
                       [](const Operation& operation) { return operation.kind == Operation::Pen; });
}

bool Picture::operator==(const Picture& other) const
{
    return operations_ == other.operations_ && undone_ == other.undone_;
}

// ---- The whole picture, for people who come later or come back

json Picture::write() const
{
    return {writeOperations(operations_), writeOperations(undone_)};
}

Picture Picture::read(const json& history)
{
    Picture picture;
    picture.operations_ = readOperations(fieldOf(history, 0));
    picture.undone_ = readOperations(fieldOf(history, 1));
    const size_t all = picture.operations_.size() + picture.undone_.size();
    picture.settled_ = std::min(picture.operations_.size(), std::max<size_t>(all, kSteps) - kSteps);
    return picture;
}

/// The records that lead from an earlier state to this picture. Null if `earlier` is not an earlier state of it.
json Picture::since(const Picture& earlier) const
{
    const std::vector<Operation>& known = earlier.operations_;
    if (known.size() > operations_.size())
        return nullptr;
    json records = json::array();
    for (size_t i = 0; i < operations_.size(); ++i) {
        const json own = operations_[i].write(), other = i < known.size() ? known[i].write() : json::array();
        const bool mayGoOn = i + 1 >= known.size(); // the last stroke of `earlier` may have been unfinished
        if (other.size() > own.size() || (!mayGoOn && other.size() < own.size()) ||
            !std::equal(other.begin(), other.end(), own.begin()))
            return nullptr;
        records.insert(records.end(), own.begin() + long(other.size()), own.end());
    }
    const bool agree = records.empty() ? undone_ == earlier.undone_ : undone_.empty();
    return agree ? records : json();
}

/// Finds out how many of the drawer's last undos and redos have never reached the server: tries each number, until this
/// picture continues the server's.
json Picture::catchUp(const Picture& told)
{
    for (size_t lost = 0; lost <= awaited_.size(); ++lost) {
        Picture own = *this;
        while (own.awaited_.size() > lost)
            own.makeNextChange();
        // The lost ones get no answer. endAwaiting() needs only the oldest, to settle what was drawn after it.
        own.awaited_.resize(std::min<size_t>(lost, 1));
        own.endAwaiting(own.known());
        if (json records = own.since(told); !records.is_null()) {
            replace(own);
            return records;
        }
    }
    replace(told);
    return json::array();
}

void Picture::replace(const Picture& told)
{
    const int changes = changes_, version = version_;
    *this = told;
    changes_ = changes + 1;
    version_ = version + 1;
}

} // namespace guess
