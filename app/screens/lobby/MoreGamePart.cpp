/*
 * Lays games out on pages and looks after the cells that a subclass makes for them. setData()
 * stores the records and emits gamesChanged; the layout then builds an anchor for each of the
 * places() and hands it to fillAnchor(), which gets the cell from addAssetsNode(). The back key
 * deactivates the page at once, the arrow after a short closing time in which cells and owner
 * already know. Both are refused while the owner reports a download.
 */
#include "screens/lobby/MoreGamePart.h"

namespace {

constexpr int cellsOnAPage = MoreGamePart::ROW_NUM * MoreGamePart::COL_NUM;
constexpr Milliseconds closingTime = 300ms;

/// Arrangements 1 to 4 centre that many games; the last is the whole grid, filled from its first cell.
constexpr int fullGrid = 5;

/// The middle of a cell, in shares of the page.
QPointF middleOf(int arrangement, int cell)
{
    // Four games stand two by two, so cell 3 is in column 1 of row 1: x = 0.5 + (1 - 0.5) / 3 =
    // 0.67 and y = 0.5 + (1 - 0.5) / 2 = 0.75. The steps are those of the full grid in each
    // arrangement. An arrangement of 0 would divide by zero; places() doesn't call this without
    // games.
    const int columns = arrangement == fullGrid ? MoreGamePart::COL_NUM : arrangement == 4 ? 2 : arrangement;
    const int rows = arrangement > MoreGamePart::COL_NUM ? MoreGamePart::ROW_NUM : 1;
    return {0.5 + (cell % columns - (columns - 1) / 2.0) / MoreGamePart::COL_NUM,
            0.5 + (cell / columns - (rows - 1) / 2.0) / MoreGamePart::ROW_NUM};
}

} // namespace

MoreGamePart::MoreGamePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/MoreGameLayer", Place::Dialog);
}

void MoreGamePart::setData(const QVariantList &games)
{
    if (!isActivate())
        return;
    clear(); // or a list of the same length would keep the anchors, and get no cells
    m_games = games;
    emit gamesChanged();
    // Comes after the games are stored, because turnTo() limits the page by their number.
    turnTo(1);
}

void MoreGamePart::delGame(GameId gameId)
{
    for (size_t cell = 0; cell < m_cells.size(); ++cell)
        m_cells[cell]->delGame(gameId);
}

QVariantList MoreGamePart::places() const
{
    const int arrangement = std::min(int(m_games.size()), fullGrid);
    QVariantList places;
    for (int game = 0; game < m_games.size(); ++game) {
        // The arrangement follows from the number of all games, so a last page with few of them
        // still uses the full grid. Of 7 games the seventh has index 6, hence cell 0 on the second
        // page: name "pos5_1", x = 1 + 0.17, y = 0.25.
        const int cell = game % cellsOnAPage;
        const QPointF middle = middleOf(arrangement, cell);
        places << QVariantMap{{"name", QString("pos%1_%2").arg(arrangement).arg(cell + 1)},
                              {"x", game / cellsOnAPage + middle.x()},
                              {"y", middle.y()}};
    }
    return places;
}

int MoreGamePart::pageCount() const
{
    // Rounds up: 6 games give 11 / 6 = 1 page, 7 give 12 / 6 = 2, and none gives 5 / 6 = 0.
    return int(m_games.size() + cellsOnAPage - 1) / cellsOnAPage;
}

void MoreGamePart::fillAnchor(int game, QQuickItem *anchor)
{
    // Only cells that were really made are kept, so m_cells holds no null, and a position in it
    // need not be the index of the game.
    if (auto cell = addAssetsNode(m_games.value(game), anchor, game % cellsOnAPage + 1))
        m_cells.push_back(std::move(cell));
}

void MoreGamePart::backEvent()
{
    if (mayClose())
        deactivate();
}

void MoreGamePart::onNextPage()
{
    click();
    turnTo(m_page + 1);
}

void MoreGamePart::onPrePage()
{
    click();
    turnTo(m_page - 1);
}

void MoreGamePart::onSwipe(bool forward)
{
    turnTo(m_page + (forward ? 1 : -1));
}

void MoreGamePart::onBackClick()
{
    click(Sound::Close);
    if (!mayClose())
        return;
    // Set before anyone is told, so that mayClose() refuses a further click or back key until the
    // timer has run out.
    m_closing = true;
    emit changed();
    tellCells(MoreGameCell::Closing);
    schedulerFuncOnce(closingTime, [this] {
        // The cells have to hear this before deactivate(), as onDeactivate() destroys them.
        tellCells(MoreGameCell::Closed);
        deactivate();
    });
    doClose();
}

std::unique_ptr<MoreGameCell> MoreGamePart::addAssetsNode(const QVariant &, QQuickItem *, int)
{
    return nullptr;
}

void MoreGamePart::prepare(const std::any &data)
{
    m_gameId = dataOr<GameId>(data);
}

void MoreGamePart::onDeactivate()
{
    clear();
    m_closing = false;
    if (owner()->isActivate())
        ask(&MoreGameOwner::backEvent);
}

void MoreGamePart::turnTo(int page)
{
    // The lower limit is applied last: with no games pageCount() is 0, and the page is still 1.
    // Page 3 of 2 becomes 2, page 0 becomes 1.
    m_page = std::max(1, std::min(page, pageCount()));
    emit changed();
}

bool MoreGamePart::mayClose()
{
    if (m_closing)
        return false;
    // If the owner isn't a MoreGameOwner, ask() gives false here and the page may close.
    if (!getIsInDownloading())
        return true;
    showInDownloading();
    return false;
}

void MoreGamePart::tellCells(MoreGameCell::Code code)
{
    for (size_t cell = 0; cell < m_cells.size(); ++cell)
        m_cells[cell]->showAssetsUpdateNode(code);
}

void MoreGamePart::clear()
{
    m_cells.clear();
    m_games.clear();
    emit gamesChanged();
}
