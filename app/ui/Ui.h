#pragma once

class QQmlEngine;

/// Gives an engine what the layouts of Velkora.Ui need. Call it before the first of them is built.
void installUi(QQmlEngine &engine);
