/*
 * Keeps the accounts in a map ordered by id, which is filled from the data folder at the start and
 * written back as a whole after each change. Edits of an existing account go through change(),
 * which saves and then reports a new amount of gold; create() saves by itself. Saving only hands
 * the content to the data folder, which commits it after the event, or sooner through storeNow().
 */
#include "hall/Accounts.h"

#include "hall/Personas.h"

#include <QJsonArray>
#include <QRandomGenerator>
#include <array>

namespace hall {

namespace {

constexpr UserId firstUserId = 100'001;
constexpr auto storedName = "accounts";

QString newToken()
{
    // Four numbers of 32 bits are 16 bytes, so a token has 32 hex digits. toHex() makes its own
    // copy before the array goes out of scope.
    std::array<quint32, 4> random;
    QRandomGenerator::system()->fillRange(random.data(), random.size());
    return QByteArray::fromRawData(reinterpret_cast<const char *>(random.data()), sizeof random).toHex();
}

// The hall's own pictures are stored by their path alone: the next start may be on another port.
QJsonObject toJson(const Account &account, const QString &webAddress)
{
    // With the slash, an address on port 910 isn't taken for the start of one on port 9105. The
    // path keeps its leading slash, by which fromJson() knows it again.
    const bool isOwnPicture = account.head.startsWith(webAddress + '/');
    QJsonObject json{{"id", qint64(account.id)},
                     {"name", account.name},
                     {"head", isOwnPicture ? account.head.mid(webAddress.size()) : account.head},
                     {"sex", account.sex},
                     {"gold", account.gold},
                     {"identity", account.identity},
                     {"token", account.token},
                     {"hasLoggedIn", account.hasLoggedIn},
                     {"guideStatus", account.guideStatus}};
    if (account.position)
        json["position"] = QJsonArray{account.position->latitude, account.position->longitude};
    return json;
}

Account fromJson(const QJsonObject &json, const QString &webAddress)
{
    const QString head = json["head"].toString();
    Account account{.id = UserId(json["id"].toInteger()),
                    .name = json["name"].toString(),
                    .head = head.startsWith('/') ? webAddress + head : head,
                    .sex = json["sex"].toInt(),
                    .gold = json["gold"].toInteger(),
                    .identity = json["identity"].toString(),
                    .token = json["token"].toString(),
                    .hasLoggedIn = json["hasLoggedIn"].toBool(),
                    .guideStatus = json["guideStatus"].toInt()};
    if (const QJsonValue position = json["position"]; position.isArray())
        account.position = {position[0].toDouble(), position[1].toDouble()};
    return account;
}

} // namespace

Accounts::Accounts(DataFolder &data, QString webAddress) : m_data(data), m_webAddress(std::move(webAddress))
{
    for (const QJsonValue &stored : m_data.load(storedName).value("accounts").toArray()) {
        const Account account = fromJson(stored.toObject(), m_webAddress);
        m_accounts.emplace(account.id, account);
    }
}

const Account &Accounts::create(const QString &identity)
{
    // The last key of the map is the highest, so ids grow by one: 100001, then 100002. That is
    // also why ids() gives the order of creation.
    const UserId id = m_accounts.empty() ? firstUserId : m_accounts.rbegin()->first + 1;
    const Persona persona = personaNumber(m_accounts.size());
    // An empty identity makes a bot, which gets no token and counts as through with the guide. A
    // person starts the guide at 0 only if guideNewcomers() was called before.
    m_accounts[id] = {.id = id,
                      .name = persona.name,
                      .head = m_webAddress + persona.headPath,
                      .sex = persona.sex,
                      .gold = startingGold,
                      .identity = identity,
                      .token = identity.isEmpty() ? QString() : newToken(),
                      .guideStatus = m_guidesNewcomers && !identity.isEmpty() ? 0 : GUIDE_FINISH_STATUS};
    save();
    return m_accounts[id];
}

const Account *Accounts::find(UserId id) const
{
    const auto found = m_accounts.find(id);
    return found == m_accounts.end() ? nullptr : &found->second;
}

const Account *Accounts::findByIdentity(const QString &identity) const
{
    return findBy(&Account::identity, identity);
}

const Account *Accounts::findByToken(const QString &token) const
{
    return findBy(&Account::token, token);
}

QList<UserId> Accounts::ids() const
{
    QList<UserId> ids;
    for (const auto &[id, account] : m_accounts)
        ids.append(id);
    return ids;
}

bool Accounts::addGold(UserId id, qint64 amount)
{
    const Account *account = find(id);
    // The whole balance may be taken: with 500 gold, -500 leaves 0, while -501 is refused.
    if (!account || amount < -account->gold)
        return false;
    change(id, [amount](Account &changed) { changed.gold += amount; });
    return true;
}

void Accounts::change(UserId id, const std::function<void(Account &)> &edit)
{
    const auto found = m_accounts.find(id);
    if (found == m_accounts.end())
        return;
    // Comparing before and after catches gold changed by any edit, and gives one signal however
    // often the edit touched it. The edit must leave the id alone, since the map's key doesn't
    // follow it.
    const qint64 goldBefore = found->second.gold;
    edit(found->second);
    save();
    // The signal comes after save(), so a listener finds the new amount already handed over for
    // storage.
    if (found->second.gold != goldBefore)
        emit goldChanged(id);
}

void Accounts::renewToken(UserId id)
{
    change(id, [](Account &account) { account.token = newToken(); });
}

const Account *Accounts::findBy(QString Account::*field, const QString &value) const
{
    for (const auto &[id, account] : m_accounts) {
        // Bots have neither identity nor token; if they weren't passed over, a search for an empty
        // value would find one.
        if (!account.isBot() && account.*field == value)
            return &account;
    }
    return nullptr;
}

void Accounts::save() const
{
    // Without a database the JSON would be built for nothing.
    if (!m_data.keepsAnything())
        return;
    QJsonArray accounts;
    for (const auto &[id, account] : m_accounts)
        accounts.append(toJson(account, m_webAddress));
    m_data.save(storedName, {{"accounts", accounts}});
}

} // namespace hall
