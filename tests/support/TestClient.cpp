/*
 * Runs a whole client inside the test and reads its screen back. make() builds the client and
 * points it at the test's hall, start() shows the first screen and logIn() goes on from there.
 * Looks at items go through item() or texts(), which lay out the scene and then search the drawn
 * tree with findVisible(). Actions send events to the window and let their effects settle before
 * they return. The start options are kept, so that restart() can build another client on the same
 * data folder.
 */
#include "support/TestClient.h"

#include "client/Client.h"
#include "hall/Hall.h"
#include "model/account/GameUser.h"
#include "net/HttpManager.h"
#include "net/HttpTransfer.h"
#include "net/SocketManager.h"
#include "protocol/Messages.h"
#include "shell/Stage.h"
#include "support/Patience.h"
#include "support/TestDevice.h"

#include <QQuickItem>
#include <QTest>

namespace {

/// A list that reuses its rows leaves those that it has put away where they stood, and they still count as visible.
bool isPutAway(QQuickItem *list, const QQuickItem *row)
{
    // Asks the list which row it has at this row's middle. Any other answer, null included, means
    // that this one is put away.
    const QPointF middle = row->position() + row->boundingRect().center();
    QQuickItem *shown = nullptr;
    QMetaObject::invokeMethod(list, "itemAt", Q_RETURN_ARG(QQuickItem *, shown), Q_ARG(qreal, middle.x()),
                              Q_ARG(qreal, middle.y()));
    return shown != row;
}

/// Along the drawn tree, since the rows of a list are no QObject children. Ends where `visit` returns true.
QQuickItem *findVisible(QQuickItem *root, const std::function<bool(QQuickItem *)> &visit)
{
    // Siblings are drawn by z and, where that is equal, in child order. The stable sort keeps that
    // order and the reversal puts the top-most first: A, B, C with z 0, 1, 0 become B, C, A.
    QList<QQuickItem *> children = root->childItems();
    std::ranges::stable_sort(children, {}, &QQuickItem::z);
    std::ranges::reverse(children);
    // The rows are children of the list's content item, so the list itself is one step above
    // `root`.
    QQuickItem *list = root->parentItem();
    const bool reusesRows = list && list->property("reuseItems").toBool();
    for (QQuickItem *child : std::as_const(children)) {
        if (!child->isVisible() || (reusesRows && isPutAway(list, child)))
            continue;
        // A `visit` that never returns true is led through the whole visible tree; texts() and
        // cards() collect that way. The root itself isn't visited.
        if (visit(child))
            return child;
        if (QQuickItem *found = findVisible(child, visit))
            return found;
    }
    return nullptr;
}

} // namespace

TestClient::TestClient(const hall::Hall &hall, StartOptions options, bool firstStart)
    : m_options(std::move(options)), m_port(hall.port()), m_webPort(hall.webPort())
{
    // The temporary folder is deleted with this object. Data that must outlive it needs a folder
    // named in the options.
    if (m_options.dataFolder.isEmpty())
        m_options.dataFolder = m_folder.path();
    if (m_options.language.isEmpty() && !firstStart)
        m_options.language = "en";
    if (!m_options.windowSize.isValid())
        m_options.windowSize = Stage::designSize / (qEnvironmentVariableIsEmpty("VELKORA_SHOTS") ? 4 : 1);
    make();
    m_options.language.clear(); // it is kept: a restart must not undo a change of language
}

TestClient::~TestClient() = default;

void TestClient::start()
{
    if (!m_client->start())
        qFatal("the client has no first screen");
    settle();
}

quint32 TestClient::logIn()
{
    if (scene().isEmpty())
        start();
    const auto isIn = [this] { return app().getGameUser().uid() != 0; };
    // A click that lands ends the first wait, though the login is still under way; the second
    // waits for the user id. If the id is there already, nothing is clicked.
    if (!passUntil([&] { return isIn() || click("LoginScene/guest_btn"); }) || !passUntil(isIn))
        qFatal("the guest didn't get in; the scene is %s", qPrintable(scene()));
    return quint32(app().getGameUser().uid());
}

quint32 TestClient::reachLobby()
{
    const quint32 userId = logIn();
    // Back is pressed only if the adverts are there, or it would go to the lobby itself.
    if (sees("AdLayer"))
        pressBack();
    return userId;
}

void TestClient::restart()
{
    // Without this, the assignment in make() would build the new client while the old one still
    // lived on the same data folder.
    m_client.reset();
    settle();
    make();
    start();
}

void TestClient::receive(CommandId command, const google::protobuf::MessageLite &message, GameId gameId)
{
    // Goes straight to the net manager, past the hall and the socket.
    app().getNetManager().onMessage({command, gameId, 0, *serialiseBody(message)});
    settle();
}

bool TestClient::awaitWebReplies()
{
    // A request under way is an HttpTransfer below the HTTP manager, so none left means that all
    // have ended.
    return waitFor([this] { return !app().http().findChild<HttpTransfer *>(); });
}

bool TestClient::comesTo(const std::function<bool()> &condition)
{
    // Web replies take real time. If the condition fails, they are awaited and it is tried once
    // more before the Clock may move on.
    return passUntil([&] { return condition() || (awaitWebReplies() && condition()); });
}

bool TestClient::reachesLogin()
{
    return comesTo([this] { return scene() == "LoginPart"; });
}

MyApp &TestClient::app()
{
    return m_client->app();
}

QString TestClient::scene()
{
    return app().getCurrentPart() ? app().getCurrentPart()->getPartId() : QString();
}

int TestClient::countParts()
{
    // Counts nested and inactive Parts too, but not the root.
    return int(app().rootPart().findChildren<PartBase *>().size());
}

QQuickItem *TestClient::item(const QString &path)
{
    layOut();
    // Each name is sought at any depth inside the item found for the name before, so a path may
    // skip what lies between. Only the top-most match is followed; once a name isn't found, the
    // result stays null.
    QQuickItem *found = app().stage().contentItem();
    for (const QString &name : path.split('/')) {
        if (found)
            found = findVisible(found, [&](QQuickItem *item) { return item->objectName() == name; });
    }
    return found;
}

QString TestClient::textOf(const QString &path)
{
    const QQuickItem *found = item(path);
    return found ? found->property("text").toString() : QString();
}

bool TestClient::isChecked(const QString &path)
{
    const QQuickItem *found = item(path);
    const QVariant checked = found ? found->property("checked") : QVariant();
    // A missing item and one without `checked` both give an invalid value. qVerify() records the
    // failure but doesn't end the test function, so false is returned as well.
    return QTest::qVerify(checked.isValid(), "checked.isValid()", qPrintable(path), __FILE__, __LINE__)
           && checked.toBool();
}

QStringList TestClient::texts(const QString &path)
{
    layOut();
    QQuickItem *root = path.isEmpty() ? app().stage().contentItem() : item(path);
    if (!root)
        return {};
    QStringList words;
    // Since the root isn't visited, a path that names a text item gives only the texts inside it,
    // not its own.
    findVisible(root, [&](QQuickItem *item) {
        if (item->inherits("QQuickText") || item->inherits("QQuickTextInput"))
            words << item->property("text").toString();
        return false;
    });
    words.removeAll(QString());
    return words;
}

bool TestClient::reads(const QString &words)
{
    // A part of one text is enough, in the same case; words spread over two items don't match.
    return !texts().filter(words).isEmpty();
}

QList<int> TestClient::cards(const QString &path)
{
    QList<int> codes;
    if (QQuickItem *root = item(path)) {
        findVisible(root, [&](QQuickItem *item) {
            // The walk meets the last of equal siblings first, so each code goes to the front:
            // cards drawn as 3, 5, 9 are met as 9, 5, 3 and come out as drawn.
            if (item->objectName() == "card_sprite")
                codes.prepend(item->property("shown").toInt());
            return false;
        });
    }
    return codes;
}

bool TestClient::click(const QString &path)
{
    const QQuickItem *target = item(path);
    if (!target || !target->isEnabled())
        return false;
    // The press goes to a point of the window, not to the item. True therefore says that it was
    // sent, not that the target took it.
    QTest::mouseClick(&app().stage(), Qt::LeftButton, {},
                      target->mapToScene(target->boundingRect().center()).toPoint());
    settle();
    return true;
}

void TestClient::pressBack()
{
    QTest::keyClick(&app().stage(), Qt::Key_Back);
    settle();
}

void TestClient::type(const QString &keys)
{
    // Qt Quick gives an item active focus only in an active window, so the keys have to wait for
    // that.
    app().stage().requestActivate();
    if (!waitFor([this] { return app().stage().isActive(); }))
        qFatal("the window doesn't take the keyboard");
    for (const QChar key : keys)
        QTest::keyClick(&app().stage(), key.toLatin1());
    settle();
}

void TestClient::shot(const QString &name)
{
    const QString folder = qEnvironmentVariable("VELKORA_SHOTS");
    if (folder.isEmpty())
        return;
    QTest::qWait(200); // for pictures that are loaded in the background
    QDir().mkpath(folder);
    app().stage().grabWindow().save(folder + '/' + name + ".png");
}

void TestClient::make()
{
    QString error;
    auto deployment = Deployment::read(assetPath("settings/development.ini"), m_options.environment, &error);
    if (!deployment)
        qFatal("%s", qPrintable(error));
    // Whatever server the settings file names, the client talks to this test's hall.
    deployment->useHall({"127.0.0.1", m_port}, m_webPort);

    m_client =
        std::make_unique<Client>(m_options, *deployment, [this](const StartOptions &options, Settings &settings) {
            // The client gets the device and so owns the audio. Each make() renews m_audio, and a
            // reference from audio() doesn't outlive a restart().
            Device device = makeTestDevice(options, settings);
            m_audio = static_cast<RecordedAudio *>(device.audio.get());
            return device;
        });
    app().stage().setMotion(0);
}

/// Rows and columns find their places only just before a frame is drawn.
void TestClient::layOut()
{
    settle();
    // Sent rather than posted, so the items have their places when the call returns.
    QEvent drawFrame(QEvent::UpdateRequest);
    if (app().stage().isExposed())
        QCoreApplication::sendEvent(&app().stage(), &drawFrame);
}
