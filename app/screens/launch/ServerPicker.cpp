/*
 * Holds the state behind the server panel: the built-in lists, the developer's own lists, the
 * chosen one and the small input form. initUI(true) must run before the panel is used, since it
 * fills the lists and the choice; clicks then change that state and announce it through changed
 * and rowsChanged. Own lists are written to the settings as soon as they change, but the choice
 * only in onStartGame, which compares it with the stored one and clears the old servers' data if
 * they differ. It ends either in a restart or in the started signal.
 */
#include "screens/launch/ServerPicker.h"

#include "device/storage/StorageModule.h"
#include "device/storage/UpdateStore.h"
#include "model/account/Settings.h"
#include "model/setup/Deployment.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

constexpr char customKey[] = "custom_iplist";
constexpr char selectedKey[] = "selected_iplist";
constexpr int mostAddressesShown = 6;
// Button numbers start at 1: button 2 is envOfButton[1], PreRelease.
constexpr ServerList::Env envOfButton[] = {ServerList::Test, ServerList::PreRelease, ServerList::Production};

QList<ServerList> builtInLists(const Deployment &deployment)
{
    return {ServerList::of(deployment.outsideTestServers, ServerList::OutsideTest),
            ServerList::of(deployment.inHouseTestServers, ServerList::InHouseTest),
            ServerList::of(deployment.serverLists[Environment::Test], ServerList::Test),
            ServerList::of(deployment.serverLists[Environment::PreRelease], ServerList::PreRelease),
            ServerList::of(deployment.serverLists[Environment::Production], ServerList::Production)};
}

} // namespace

ServerPicker::ServerPicker(PartBase &launch) : QObject(&launch), m_launch(launch) {}

void ServerPicker::initUI(bool show)
{
    m_adding = false;
    if (show) {
        m_local = builtInLists(m_launch.app().deployment());
        m_custom.clear();
        for (const QJsonValue stored : getIPList(customKey).toArray()) {
            if (const auto list = ServerList::fromJson(stored))
                m_custom << *list;
        }
        showListview(false);
        // The choice need not be on the local tab that was just opened; chosenRow is then -1. The
        // first built-in list stands in while nothing has been chosen, and builtInLists returns
        // five, so first() has something to take.
        selectedIP(lastChoice().value_or(m_local.first()));
    }
    m_shown = show;
    emit changed();
}

std::optional<ServerList> ServerPicker::lastChoice() const
{
    return ServerList::fromJson(getIPList(selectedKey));
}

QVariantList ServerPicker::rows() const
{
    QVariantList rows;
    for (const ServerList &list : listsOfTab())
        rows << updateIPItem(list);
    return rows;
}

int ServerPicker::chosenRow() const
{
    const auto row = std::ranges::find(listsOfTab(), m_chosen.toJson(), &ServerList::toJson);
    return row == listsOfTab().end() ? -1 : int(row - listsOfTab().begin());
}

QString ServerPicker::example() const
{
    const ServerEntry server = m_launch.app().deployment().outsideTestServers.value(0);
    return server.host + ':' + QString::number(server.port);
}

void ServerPicker::onLocalBtn()
{
    m_launch.click();
    showListview(false);
}

void ServerPicker::onCustomBtn()
{
    m_launch.click();
    showListview(true);
}

void ServerPicker::onRowClick(int row)
{
    m_launch.click();
    // A row outside the tab gives m_chosen back, so the choice stays as it is.
    selectedIP(listsOfTab().value(row, m_chosen));
}

void ServerPicker::onDeleteClick(int row)
{
    m_launch.click();
    deleteCustomIP(m_tab, row);
}

void ServerPicker::onAddIPBtn()
{
    m_launch.click();
    m_input.clear();
    m_envButton = 1;
    m_adding = true;
    emit changed();
}

void ServerPicker::onSelectEnv(int index)
{
    m_launch.click();
    // Keeps the index into envOfButton in range: 0 becomes 1 and 7 becomes 3.
    m_envButton = std::clamp(index, 1, int(std::size(envOfButton)));
    emit changed();
}

void ServerPicker::onInputCancel()
{
    m_launch.click(Sound::Close);
    m_adding = false;
    emit changed();
}

void ServerPicker::onInputConfirm()
{
    m_launch.click();
    const auto entry = checkIP(m_input);
    // Without exactly one colon in the text the form stays open and keeps the input.
    if (!entry)
        return;
    const ServerList list{{*entry}, envOfButton[m_envButton - 1]};
    addCustomIP(list);
    m_adding = false;
    selectedIP(list);
}

void ServerPicker::onStartGame()
{
    m_launch.click();
    MyApp &app = m_launch.app();
    // Compact JSON is the yardstick, so both sides must come from getIPListJsonStr. At the first
    // start nothing is stored, the strings differ and the data is cleared as well.
    if (app.settings().value(selectedKey).toString() != getIPListJsonStr(m_chosen.toJson())) {
        // The data goes before the new choice is stored: after a run cut off in between, the next
        // start still finds the old choice, sees the difference and clears again.
        deleteAllGameData();
        saveIPList(selectedKey, m_chosen.toJson());
        saveCustomLists();
        if (app.assets().hasUpdate()) // this run stands on files that are gone now
            return app.restart(MyApp::Restart::PastThePicker);
    }
    emit started(m_chosen);
}

QVariantMap ServerPicker::updateIPItem(const ServerList &list) const
{
    QStringList addresses;
    for (const ServerList::Entry &entry : list.entries.mid(0, mostAddressesShown))
        addresses << entry.address();
    return {{"addresses", addresses}, {"envName", m_launch.text("test_env_" + QString::number(list.env))}};
}

void ServerPicker::showListview(bool isShowCustom)
{
    m_tab = isShowCustom ? CUSTOM : LOCAL;
    emit rowsChanged();
    emit changed();
}

void ServerPicker::selectedIP(const ServerList &list)
{
    m_chosen = list;
    emit changed();
}

std::optional<ServerList::Entry> ServerPicker::checkIP(const QString &text)
{
    const QStringList pieces = text.split(':');
    if (pieces.size() != 2)
        return std::nullopt;
    return ServerList::Entry{pieces[0], pieces[1]};
}

void ServerPicker::addCustomIP(const ServerList &list)
{
    m_custom.prepend(list);
    saveCustomLists();
    emit rowsChanged();
}

void ServerPicker::deleteCustomIP(IP_TYPE iptype, int index)
{
    // Built-in lists can't be deleted, whichever row is asked for. Deleting the chosen list leaves
    // m_chosen alone; chosenRow turns -1 unless an equal list remains.
    if (iptype != CUSTOM || index < 0 || index >= m_custom.size())
        return;
    m_custom.removeAt(index);
    saveCustomLists();
    emit rowsChanged();
    emit changed();
}

void ServerPicker::saveCustomLists()
{
    QJsonArray lists;
    for (const ServerList &list : std::as_const(m_custom))
        lists << list.toJson();
    // An empty set of lists is stored as {} rather than []; getIPList then returns an object,
    // whose toArray() is empty, so initUI reads no lists.
    saveIPList(customKey, lists.isEmpty() ? QJsonValue(QJsonObject()) : lists);
}

QJsonValue ServerPicker::getIPList(const QString &key) const
{
    const auto stored = QJsonDocument::fromJson(m_launch.app().settings().value(key).toString().toUtf8());
    // A missing key or broken JSON gives an empty object, so callers need no error case.
    return stored.isArray() ? QJsonValue(stored.array()) : stored.object();
}

void ServerPicker::saveIPList(const QString &key, const QJsonValue &list)
{
    m_launch.app().settings().setValue(key, getIPListJsonStr(list));
    m_launch.app().settings().flush();
}

QString ServerPicker::getIPListJsonStr(const QJsonValue &list)
{
    const QJsonDocument document = list.isArray() ? QJsonDocument(list.toArray()) : QJsonDocument(list.toObject());
    return QString::fromUtf8(document.toJson(QJsonDocument::Compact));
}

/// What other servers gave out must not be shown to these.
void ServerPicker::deleteAllGameData()
{
    using namespace enUserData;
    MyApp &app = m_launch.app();
    app.getStorageModule().remove(ASSETS_TOKEN);
    for (const QString &key :
         QStringList{UpdateStore::packageKey(), AGREEMENT, KEY_USER_ID, WXOPEN_ID, RECORD_PHONE_NUMBER,
                     GAME_VERSION_LIST_KEY, "game_list", "game_num", ADDRESS_CODE, "current_server_index"})
        app.settings().remove(key);
    app.updates().wipe();
    app.settings().flush();
}
