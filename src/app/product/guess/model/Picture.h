#pragma once

#include <nlohmann/json.hpp>

#include <string>
#include <vector>

namespace guess {

using nlohmann::json;

/// What has been drawn, as a list of operations. It knows no nodes: the drawer, those who watch, the server and the
/// finished round all have one, and they are equal when they show the same.
///
/// Positions are thousandths of the page, counted from its lower left corner, so each device shows the picture in its
/// own size. They travel in records:
///
///     [0, pen, colour]    a stroke begins; [1, eraser, page] with the eraser
///     [x, y]              a dot
///     [x1, y1, x2, y2]    a line of the same stroke, from its later end
///     [2, page, page]     another colour of the page
///     [3, 0, 0]           a new, empty page
class Picture {
public:
    /// A line; a dot begins where it ends.
    struct Mark {
        int x = 0, y = 0, fromX = 0, fromY = 0;

        bool isDot() const { return x == fromX && y == fromY; }
        bool operator==(const Mark& other) const;
    };
    struct Operation {
        enum Kind { Pen = 0, Eraser = 1, Page = 2, Clear = 3 };
        int kind = Pen;
        /// Of the pen or the eraser, by the tables of the game.
        int size = 0;
        /// Of the pen or the page.
        int color = 0;
        std::vector<Mark> marks;

        bool isStroke() const { return kind == Pen || kind == Eraser; }
        bool operator==(const Operation& other) const;
        /// Its records.
        json write() const;
    };

    // ---- Drawing

    /// What has been undone is gone for good.
    void begin(Operation operation);
    /// Goes on with the newest stroke. Without one it is lost.
    void add(const Mark& mark);
    /// The newest line ends elsewhere.
    void stretch(int x, int y);
    /// Records, as others hear them.
    void take(const json& records);

    // ---- Undoing. Only the last steps can be undone, but whoever is told to undo one does so.

    static constexpr int kSteps = 5;
    /// Once all that has been asked for has happened.
    int undoable() const;
    int redoable() const;
    /// Have no effect when there is nothing to undo or redo.
    void undo();
    void redo();
    /// The drawer has asked for one, perhaps after others, and draws on: all that comes now is later than that.
    enum class Change { Undo, Redo };
    void await(Change change) { awaited_.push_back({change, operations_.size()}); }
    bool isAwaiting() const { return !awaited_.empty(); }

    // ---- What it shows

    const std::vector<Operation>& operations() const { return operations_; }
    /// The first operation that shows. All before it have been cleared away.
    size_t firstShown() const;
    /// Of the page: a row of the table of pages.
    int page() const;
    bool hasPenStroke() const;
    /// Grows with each change.
    int changes() const { return changes_; }
    /// Grows when what was there is no longer so: then it has to be drawn again from its beginning. All else is added
    /// to the end, at most the last mark has grown.
    int version() const { return version_; }
    bool operator==(const Picture& other) const;

    // ---- Who comes later needs all of it

    /// What has been done, and what has been undone.
    json write() const;
    static Picture read(const json& history);
    /// The drawer comes back, and hears what the server has. He keeps his own picture if it goes on from there; these
    /// are the records that the server lacks. Otherwise the server's is valid.
    json catchUp(const Picture& told);
    /// For everybody else, it always is.
    void replace(const Picture& told);

private:
    struct Awaited {
        Change change;
        size_t end; // what is drawn behind it is later
    };

    json since(const Picture& earlier) const;
    void settle(size_t end);
    /// The answer that comes next is about the operations up to here.
    size_t known() const { return awaited_.empty() ? operations_.size() : awaited_.front().end; }
    void endAwaiting(size_t end);
    void makeNextChange();
    Picture foreseen() const;

    std::vector<Operation> operations_;
    /// The one to redo next comes last.
    std::vector<Operation> undone_;
    /// How many from the beginning can no longer be undone.
    size_t settled_ = 0;
    std::vector<Awaited> awaited_; // the oldest first
    int version_ = 0;
    int changes_ = 0;
};

} // namespace guess
