#pragma once

#include "engine/scene/Node.h"

/// The panel of an alert, centred on the screen: a Label "title_text" on its ribbon, a Label "ttf_content", and the
/// places "btn_sure" and "btn_cancel", each with a Label "ttf".
std::unique_ptr<Node> makeAlertBox();
