#pragma once

/// Start is where reading begins: on the left, or on the right for a paragraph that begins in Arabic.
enum class HAlign { Start, Left, Centre, Right };
enum class VAlign { Top, Centre, Bottom };
