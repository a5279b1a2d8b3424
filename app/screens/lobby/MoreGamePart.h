#pragma once

#include "shell/PartBase.h"

#include <QQuickItem>

/// What the page of more games asks of the Part that owns it, for itself and for its cells.
class MoreGameOwner {
public:
    virtual ~MoreGameOwner() = default;

    virtual bool isGameExitsInLocalList(GameId gameId) const = 0;
    virtual void showUnopenTips() = 0;
    virtual void setIsInDownloading(bool downloading) = 0;
    virtual bool getIsInDownloading() const = 0;
    virtual void showInDownloading() = 0;
    virtual void onUpdateGameSucceed(GameId gameId) = 0;
    virtual void setGameVersion(GameId gameId, const QString &version) = 0;
    virtual void startGame(GameId gameId) = 0;
    /// The page has begun to close by its arrow.
    virtual void onBackClick() = 0;
    /// The page has closed.
    virtual void backEvent() = 0;
};

/// One game on that page.
class MoreGameCell {
public:
    enum Code { Closing = 0, Closed = -1 };

    virtual ~MoreGameCell() = default;

    virtual void showAssetsUpdateNode(int code) = 0;
    virtual void delGame([[maybe_unused]] GameId gameId) {}
};

/// A grid of games, six to a page, activated with a GameId. A subclass brings the cells, by addAssetsNode().
class MoreGamePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    /// For each game the `name` of its anchor, and the `x` and `y` of its middle in pages.
    Q_PROPERTY(QVariantList places READ places NOTIFY gamesChanged)
    Q_PROPERTY(int pageCount READ pageCount NOTIFY gamesChanged)
    Q_PROPERTY(int page MEMBER m_page NOTIFY changed)
    Q_PROPERTY(bool closing MEMBER m_closing NOTIFY changed)

public:
    static constexpr int ROW_NUM = 2;
    static constexpr int COL_NUM = 3;

    explicit MoreGamePart(PartBase *owner);

    GameId gameId() const { return m_gameId; }
    /// The records go to addAssetsNode() unread.
    void setData(const QVariantList &games);
    void delGame(GameId gameId);

    QVariantList places() const;
    int pageCount() const;
    /// The layout has built the anchor of the game with that index.
    Q_INVOKABLE void fillAnchor(int game, QQuickItem *anchor);

    void backEvent() override;

    // For the cells: handed on to the owner, if it is a MoreGameOwner.
    bool isGameExits(GameId gameId) const { return ask(&MoreGameOwner::isGameExitsInLocalList, gameId); }
    void showUnopenTips() { ask(&MoreGameOwner::showUnopenTips); }
    void setIsInDownloading(bool downloading) { ask(&MoreGameOwner::setIsInDownloading, downloading); }
    bool getIsInDownloading() const { return ask(&MoreGameOwner::getIsInDownloading); }
    void showInDownloading() { ask(&MoreGameOwner::showInDownloading); }
    void onUpdateGameSucceed(GameId gameId) { ask(&MoreGameOwner::onUpdateGameSucceed, gameId); }
    void setGameVersion(GameId gameId, const QString &version) { ask(&MoreGameOwner::setGameVersion, gameId, version); }
    void startGame(GameId gameId) { ask(&MoreGameOwner::startGame, gameId); }

public slots:
    void onNextPage();
    void onPrePage();
    void onSwipe(bool forward);
    void onBackClick();

signals:
    void gamesChanged();
    void changed();

protected:
    /// Makes the cell for a game inside `node`; `index` counts from 1 on each page. This one makes none.
    virtual std::unique_ptr<MoreGameCell> addAssetsNode(const QVariant &gameInfo, QQuickItem *node, int index);

private:
    template <typename Call, typename... Values>
    std::invoke_result_t<Call, MoreGameOwner *, Values...> ask(Call call, Values... values) const
    {
        if (auto *host = dynamic_cast<MoreGameOwner *>(owner()))
            return (host->*call)(values...);
        return std::invoke_result_t<Call, MoreGameOwner *, Values...>();
    }

    void prepare(const std::any &data) override;
    void onDeactivate() override;
    void turnTo(int page);
    bool mayClose();
    void doClose() { ask(&MoreGameOwner::onBackClick); }
    void tellCells(MoreGameCell::Code code);
    void clear();

    GameId m_gameId = 0;
    QVariantList m_games;
    std::vector<std::unique_ptr<MoreGameCell>> m_cells;
    int m_page = 1;
    bool m_closing = false;
};
