/*
 * Checks the screen on which testers choose a list of servers before anything connects, and the
 * ServerList format in which lists are stored. A choice goes from a tapped item and a start button
 * into the settings, then to the connection, and is read back at the next start. Choosing another
 * list than last time also clears the login and the installed update, while the same list keeps
 * both.
 */
#include "UpdateOffer.h"
#include "device/storage/StorageModule.h"
#include "model/account/Settings.h"
#include "screens/launch/ServerList.h"

namespace {

// Both options together bring up the picker, which comes before the language question and the
// connection.
const StartOptions tester{.environment = Environment::Test, .pickServers = true};

QString stored(TestClient &client, const QString &key)
{
    return client.app().settings().value(key).toString();
}

// The result tells whether the taps were possible, not whether the address was accepted: a wrong
// one also gives true, with the panel still open. Without an envButton the environment stays as
// the panel suggests it.
bool addServer(TestClient &client, const QString &address, const QString &envButton = {})
{
    if (!client.click("addip_btn"))
        return false;
    client.type(address);
    client.shot("picker-add");
    return (envButton.isEmpty() || client.click(envButton)) && client.click("confirm_btn");
}

bool openCustomTab(TestClient &client)
{
    return client.click("tabs/choice_1");
}

} // namespace

class ServerPickerTest : public ScreenTest {
    Q_OBJECT

private slots:
    void nothingConnectsBeforeTheStartAndTheLanguage()
    {
        // As a first start this client has two questions to pass, the picker and then the
        // language, and must not connect before both are answered.
        TestClient client(hall(), tester, true);
        client.start();
        client.pressBack();
        pass(10s);
        client.shot("picker");
        QCOMPARE(client.textOf("selected_ip_item/env_name"), "Outside test servers");
        QCOMPARE(client.textOf("ip_item_5/env_name"), "Live servers");
        QVERIFY(!client.sees("delete_btn") && !client.sees("addip_btn"));

        QVERIFY(client.click("start_btn_center"));
        // The picker is done but the language is still open, so the hall must not have seen anyone
        // yet.
        QVERIFY(hall().switchboard().connections().isEmpty());
        hall().levers().refuseConnections();
        QVERIFY(client.click("Button_Enter"));
        QVERIFY(shows(client, "connection_failure"));
        client.pressBack();
        client.pressBack(); // past the chooser, to the picker
        hall().levers().refuseConnections(false);
        QVERIFY(client.click("start_btn_center") && client.reachesLogin());
        // The chosen list sets this value: 4 for the outside test servers here, 0 for the live
        // servers in onlyAnotherListWipesLoginAndUpdate().
        QCOMPARE(client.app().switches().ENV_VALUE, 4);
        QVERIFY(!client.app().switches().TEST_MODE);
    }

    void ownListsAreAddedDeletedAndRemembered()
    {
        // A second hall on its own port, so that a connection made through the tester's own list
        // can be told from one to the usual hall.
        hall::Hall other;
        const QString address = QString("127.0.0.1:%1").arg(other.port());
        TestClient client(hall(), tester);
        client.start();
        QVERIFY(openCustomTab(client));
        for (const QString wrong : {"", "host", "a:1:2"}) {
            QVERIFY(addServer(client, wrong));
            // A refused address stays in the field for correction, and the list below remains
            // empty.
            QCOMPARE(client.textOf("ip_tf"), wrong);
            QVERIFY(client.click("input_panel/cancel_btn") && !client.sees("ip_item_1"));
        }
        QVERIFY(addServer(client, "host:", "env_btn3"));
        // An empty port is accepted as long as the colon is there. Each entry numbers its servers
        // from "1" and keeps the environment beside them.
        QCOMPARE(stored(client, "custom_iplist"), R"([{"1":{"HOST":"host","PORT":"","TYPE":0},"env":0}])");
        QVERIFY(addServer(client, address));
        client.shot("picker-own");

        client.restart();
        QVERIFY(openCustomTab(client));
        // New entries go to the top: "host:" was added first and has moved to the second place.
        QCOMPARE(client.textOf("ip_item_2/ip_text_1"), "host:");
        QVERIFY(client.click("ip_item_2") && client.click("start_btn"));
        QVERIFY(shows(client, "connection_failure"));
        client.pressBack(); // to the picker

        QVERIFY(client.click("ip_item_1") && client.click("start_btn") && client.reachesLogin());
        client.restart();
        QVERIFY(openCustomTab(client) && client.click("ip_item_1"));
        // The lower item goes first, because deleting item 1 would move the other one up and
        // change its number.
        QVERIFY(client.click("ip_item_2/delete_btn") && client.click("ip_item_1/delete_btn"));
        QCOMPARE(stored(client, "custom_iplist"), "{}");
        for (const char *start : {"start_btn", "start_btn_center"}) {
            // The list in use is stored apart from the own lists, so it is still selected and
            // usable after its entry was deleted. Both start buttons must work with it.
            QCOMPARE(client.textOf("selected_ip_item/ip_text_1"), address);
            QVERIFY(client.click(start) && client.reachesLogin());
            QCOMPARE(other.switchboard().connections().size(), 1);
            QVERIFY(client.app().switches().TEST_MODE);
            client.restart();
        }
    }

    void onlyAnotherListWipesLoginAndUpdate()
    {
        UpdateOffer server;
        server.offer("2", {{"layouts/Login/LoginScene.qml",
                            UpdateOffer::layoutWith("Login/LoginScene", "Item { objectName: 'news' }")}});
        StartOptions options = tester;
        options.checkUpdates = true;
        // The key has to come from this offer, or the client would take no update from it.
        options.updateKey = server.options().updateKey;
        TestClient client(server.hall(), options);
        client.start();
        QVERIFY(client.click("start_btn_center"));
        QVERIFY(client.comesTo([&] { return client.app().assets().hasUpdate(); }));
        // Once the update is installed the launch begins anew and shows the picker again, so a
        // second tap on start is needed.
        QVERIFY(client.click("start_btn_center") && client.reachesLogin() && client.sees("news"));
        const quint32 id = client.logIn();

        client.restart();
        QVERIFY(client.click("start_btn_center"));
        // The same list was started, so the stored login still holds and leads straight to the
        // lobby.
        QVERIFY(passUntil([&] { return client.scene() == "PlatformLobbyPart"; }));
        QCOMPARE(stored(client, "KEY_USER_ID"), QString::number(id));

        // Version 0 is never newer than the package, so nothing is installed again that could hide
        // the wiping.
        server.offer("0", {});
        client.restart();
        QVERIFY(client.click("ip_item_5") && client.click("start_btn_center") && client.reachesLogin());
        QVERIFY(!client.sees("news") && !QDir(client.dataFolder() + "/UpdateAssets").exists());
        QCOMPARE(client.app().getStorageModule().getString("ASSETS_TOKEN"), "");
        // Joining the two strings checks in one step that both are empty.
        QCOMPARE(stored(client, "KEY_USER_ID") + stored(client, "APP_VERSION"), "");
        QCOMPARE(client.app().switches().ENV_VALUE, 0);
    }

    void storedListsOfAnotherFormCountAsNone()
    {
        TestClient client(hall(), tester);
        // Each text breaks the form in one way: not JSON, not an object, no servers, an unknown
        // environment, no environment, or a server that is not an object. The picker must fall
        // back to its default list and leave the own lists empty.
        for (const QString list : {"no JSON", "7", R"({"env":2})", R"({"1":{"HOST":"h","PORT":1},"env":5})",
                                   R"({"1":{"HOST":"h","PORT":1}})", R"({"1":"h:1","env":2})"}) {
            client.app().settings().setValue("selected_iplist", list);
            client.app().settings().setValue("custom_iplist", QString('[' + list + ']'));
            client.restart();
            QCOMPARE(client.textOf("selected_ip_item/env_name"), "Outside test servers");
            QVERIFY(openCustomTab(client) && !client.sees("ip_item_1"));
        }
    }

    void aLongListComesBackWholeAndInOrder()
    {
        QList<ServerEntry> servers;
        // Eleven entries are needed to test the order: the servers are numbered keys of a JSON
        // object, and sorted as text "10" and "11" would come before "2". The last field
        // alternates so that it is compared with both values.
        for (quint16 port = 1; port <= 11; ++port)
            servers.append({"game.example", port, ServerEntry::DomainName, port % 2 == 0});
        QVERIFY(ServerList::fromJson(ServerList::of(servers, ServerList::Test).toJson())->servers() == servers);
    }
};

QTEST_MAIN(ServerPickerTest)
#include "ServerPickerTest.moc"
