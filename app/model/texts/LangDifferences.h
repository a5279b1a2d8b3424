#pragma once

class Assets;
class LangUtil;

/// Logs the keys of the English lobby table that an offered language lacks, with an update's texts counted in. It reads
/// every such table, so it does nothing unless QT_LOGGING_RULES has "velkora.texts.differences.debug=true".
void printLangConfigDifferent(const LangUtil &lang, const Assets &assets);
