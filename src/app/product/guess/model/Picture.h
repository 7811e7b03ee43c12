#pragma once

#include <nlohmann/json.hpp>

#include <string>
#include <vector>

namespace guess {

using nlohmann::json;

/// What has been drawn, as a list of operations. It has no nodes, so the server can use it, too.
///
/// Positions are thousandths of the page, counted from its lower left corner. Operations travel as records:
///
///     [0, pen, colour]    a stroke begins; [1, eraser, page] with the eraser
///     [x, y]              a dot
///     [x1, y1, x2, y2]    a line of the same stroke, which leads from x2, y2 to x1, y1
///     [2, page, page]     another colour of the page
///     [3, 0, 0]           a new, empty page
class Picture {
public:
    struct Mark {
        int x = 0, y = 0, fromX = 0, fromY = 0;

        bool isDot() const { return x == fromX && y == fromY; }
        bool operator==(const Mark& other) const;
    };
    struct Operation {
        enum Kind { Pen = 0, Eraser = 1, Page = 2, Clear = 3 };
        int kind = Pen;
        /// The size of the pen or the eraser, by the tables of the game.
        int size = 0;
        /// The colour of the pen or the page.
        int color = 0;
        std::vector<Mark> marks;

        bool isStroke() const { return kind == Pen || kind == Eraser; }
        bool operator==(const Operation& other) const;
        json write() const;
    };

    // ---- Drawing

    void begin(Operation operation);
    /// Adds a line or a dot to the newest operation. Does nothing unless that is a stroke.
    void add(const Mark& mark);
    /// Moves the end of the newest line.
    void stretch(int x, int y);
    /// Adds what the records of a message say.
    void take(const json& records);

    // ---- Undoing. The drawer may undo only the last steps. undo() itself knows no limit.

    static constexpr int kSteps = 5;
    /// How many steps the drawer can undo or redo. What the server has been asked for counts as done.
    int undoable() const;
    int redoable() const;
    void undo();
    void redo();
    enum class Change { Undo, Redo };
    /// Notes that the drawer has asked the server to undo or redo a step. That step will leave alone what is drawn
    /// from now on.
    void await(Change change) { awaited_.push_back({change, operations_.size()}); }
    bool isAwaiting() const { return !awaited_.empty(); }

    // ---- What it shows

    const std::vector<Operation>& operations() const { return operations_; }
    /// The index of the first operation that shows. All before it have been cleared away.
    size_t firstShown() const;
    /// The id of the page's colour in the table of backgrounds.
    int page() const;
    bool hasPenStroke() const;
    /// Grows whenever the picture changes.
    int changes() const { return changes_; }
    /// Grows when the picture has to be drawn again from its beginning. Other changes only add to its end, or stretch
    /// the last mark.
    int version() const { return version_; }
    bool operator==(const Picture& other) const;

    // ---- The whole picture, for people who come later or come back

    json write() const;
    static Picture read(const json& history);
    /// Compares the drawer's picture with the server's, after a lost connection. If the drawer's has all that the
    /// server's has, keeps it, and returns the records that the server lacks. Otherwise takes over the server's
    /// picture, and returns no records.
    json catchUp(const Picture& told);
    void replace(const Picture& told);

private:
    struct Awaited {
        Change change;
        size_t end; // index of the first operation that was drawn after the drawer had asked
    };

    json since(const Picture& earlier) const;
    void settle(size_t end);
    /// How many operations, counted from the first one, the next undo or redo takes into account.
    size_t known() const { return awaited_.empty() ? operations_.size() : awaited_.front().end; }
    void endAwaiting(size_t end);
    void makeNextChange();
    Picture foreseen() const;

    std::vector<Operation> operations_;
    std::vector<Operation> undone_;
    /// How many operations, counted from the first one, can no longer be undone.
    size_t settled_ = 0;
    std::vector<Awaited> awaited_; // what the server has been asked to undo or redo, the oldest first
    int version_ = 0;
    int changes_ = 0;
};

} // namespace guess
