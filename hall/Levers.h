#pragma once

#include "hall/Notices.h"
#include "hall/Ports.h"
#include "hall/Switchboard.h"

#include <limits>

namespace hall {

/// Makes the hall misbehave for a test, and tells the test what the hall was asked.
class Levers : public QObject {
public:
    static constexpr int always = std::numeric_limits<int>::max();

    Levers(Ports &ports, Switchboard &switchboard, Accounts &accounts);

    // What happens to the next `times` requests of a command. A new lever on a command replaces the one before.

    /// These five don't carry the request out.
    void ignore(CommandId request, int times = always);
    /// Its usual answer, empty but for the result code. For a login or a request about rooms or clubs.
    void refuse(CommandId request, int result, int times = always);
    void answerWith(CommandId request, CommandId answer, const Message &message, int times = always);
    void sayBusy(CommandId request, int times = always);
    /// With `words` for the player in place of an answer, or with the wish that he comes back anew.
    void answerWithError(CommandId request, const QString &words, Notices::ErrorType type = Notices::ShowText);
    /// Carries it out that much later, if its connection still stands.
    void delay(CommandId request, Milliseconds delay, int times = always);
    /// These two carry it out, and act on all that goes back to the sender meanwhile.
    void damageAnswer(CommandId request, int times = always);
    void answerTwice(CommandId request, int times = always);
    /// Besides: the connection is closed right behind whatever becomes of the request.
    void hangUpAfter(CommandId request) { m_hangUps << request; }
    /// Ends all of these.
    void release(CommandId request);

    void refuseLogin(int result, int times = always);
    void expireToken(UserId id) { m_accounts.renewToken(id); }

    // The network

    void closeConnections();
    void closeConnection(UserId id);
    void refuseConnections(bool refuse = true) { m_ports.setGamePortOpen(!refuse); }
    /// The connections stay, but nobody is logged in on them any more: as behind a gateway whose server was restarted.
    void forgetLogins();
    /// Like a stopped process: connections are accepted and stay, but nothing passes until the thaw.
    void freeze(bool frozen = true);
    /// For a test that turns the Clock far while its clients send no heartbeats.
    void tolerateSilence();
    /// Everything leaves in pieces of that many bytes; 0 ends it.
    void splitFrames(qsizetype pieceSize);
    /// All that is sent while `sending` runs leaves in one piece.
    void joinFrames(const std::function<void()> &sending);
    /// These two go to every connection, logged in or not. For pushes to players, see Notices.
    void sendBytes(const QByteArray &bytes);
    void sendOversizedFrame();

    // What has come in, whatever became of it

    /// The latest requests, oldest first. `userId` is what the client wrote into the frame.
    const QList<Frame> &requests() const { return m_requests; }
    int count(CommandId request) const;
    /// Empty if there was none.
    Frame lastFrame(CommandId request) const;
    template <typename Body>
    Body last(CommandId request) const
    {
        return parseBody<Body>(lastFrame(request)).value_or(Body());
    }
    void forgetRequests() { m_requests.clear(); }
    /// For the program: nobody will ask.
    void rememberNoRequests() { m_remembersRequests = false; }
    bool remembersRequests() const { return m_remembersRequests; }

private:
    struct Rule {
        Switchboard::Interceptor apply;
        int timesLeft;
    };

    void intercept(PlayerConnection &connection, const Frame &frame);
    void encodeAnswers(CommandId request, PlayerConnection::Encoder encoder, int times);
    void applyWire();

    Ports &m_ports;
    Switchboard &m_switchboard;
    Accounts &m_accounts;
    QHash<CommandId, Rule> m_rules;
    QSet<CommandId> m_hangUps;
    Wire m_wire;
    bool m_remembersRequests = true;
    QList<Frame> m_requests;
};

} // namespace hall
