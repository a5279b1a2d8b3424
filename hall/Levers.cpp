/*
 * Takes every request that the switchboard passes to its interceptor, records it, and then either
 * dispatches it as usual or lets a rule stored under its command deal with it. The levers for
 * single commands only store such a rule with a count, and intercept() uses it up later. Faults of
 * the network are kept in one shared Wire: a lever changes a field of it, and applyWire() hands
 * the whole to the open connections.
 */
#include "hall/Levers.h"

#include "hall/Later.h"
#include "kyd_game_message.pb.h"
#include "kyd_login_cmd.pb.h"
#include "kyd_roomProxy.pb.h"
#include "protocol/ClubMessages.h"
#include "protocol/SocketConfig.h"

using namespace ClubCommands;
using namespace SocketConfig;

namespace hall {

namespace {

// At this number the oldest request makes way, so that a long run doesn't grow without end.
constexpr qsizetype requestsKept = 20'000;

template <typename Answer>
Frame withResult(CommandId command, const Frame &request, int result)
{
    Answer answer;
    // Some answers call their result field errcode, others result. The compiler chooses for each
    // type, and one with neither doesn't compile.
    if constexpr (requires { answer.set_errcode(result); })
        answer.set_errcode(result);
    else
        answer.set_result(result);
    return {command, request.gameId, 0, serialiseBody(answer).value()};
}

// Finds the answer type and command that belong to a request, so that a client waiting for just
// that answer gets it, with nothing but the result filled in.
Frame refusalOf(const Frame &request, int result)
{
    using kyd_game_message_pb::StartGameMsgAck;
    namespace proxy = kyd_roomProxy_pb;
    switch (request.command) {
    case REQ_LOGIN:
        return withResult<kyd_login_cmd_pb::LoginResp>(ACK_LOGIN, request, result);
    case MSG_REQUEST_START_GAME:
        // One request with two possible answers: the game id in its frame decides which of them
        // the client gets.
        return withResult<StartGameMsgAck>(request.gameId == GAME_ID ? ACK_ENTER_TABLE : MSG_REQUEST_START_GAME_ACK,
                                           request, result);
    case MSG_ENTER_VIP_ROOM:
    case REQ_MSG_NEW_CREATE_ROOM:
    case MSG_PLAYER_OPERATION:
        return withResult<StartGameMsgAck>(MSG_REQUEST_START_GAME_ACK, request, result);
    case MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN:
        return withResult<proxy::QueryPlayerRoomBeforeQuickJoinRsp>(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK, request,
                                                                    result);
    case MSG_PLAYER_ROOMNO_CLUB:
        return withResult<proxy::PlayerClubMsgRsp>(MSG_PLAYER_ROOMNO_CLUB_ACK, request, result);
    case MSG_QUERY_ROOM_GAMEID_REQ:
        return withResult<proxy::QueryRoomGameIDResponse>(MSG_QUERY_ROOM_GAMEID_RSP, request, result);
    case TE_CLUB_QUERYlIST_REQ:
        return withResult<list_pb::TeClubListRsp>(TE_CLUB_QUERYlIST_RSP, request, result);
    case MSG_QUERY_JOIN_LIST_REQ:
        return withResult<list_pb::TeQueryAllClubRsp>(MSG_QUERY_JOIN_LIST_ACK, request, result);
    case MSG_SEARCH_CLUB_REQ:
        return withResult<list_pb::ClubFindMsgAck>(MSG_SEARCH_CLUB_RSP, request, result);
    case MSG_CLUB_CREATE_REQ:
        return withResult<create_pb::ClubCreateMsgAck>(MSG_CLUB_CREATE_ACK, request, result);
    case MSG_CLUB_UPDATE_REQ:
        return withResult<create_pb::ClubUpdateMsgAck>(MSG_CLUB_UPDATE_ACK, request, result);
    case MSG_GUEST_APPLY_REQ:
        return withResult<manage_pb::ClubGuestApplyMsgAck>(MSG_GUEST_APPLY_RSP, request, result);
    case MSG_HANDLE_MEMBER_APPLY_REQ:
        return withResult<manage_pb::ClubGuestApplyDealMsgAck>(MSG_HANDLE_MEMBER_APPLY_RSP, request, result);
    case MSG_MEM_EXIT_CLUB_REQ:
        return withResult<manage_pb::ClubGuestQuitMsgAck>(MSG_MEM_EXIT_CLUB_RSP, request, result);
    case MSG_ADMIN_CLOSE_CLUB_REQ:
        return withResult<manage_pb::ClubRemoveMsgAck>(MSG_ADMIN_CLOSE_CLUB_RSP, request, result);
    case MSG_CLUB_GUEST_DELETE_REQ:
        return withResult<manage_pb::ClubGuestDeleteMsgAck>(MSG_CLUB_GUEST_DELETE_ACK, request, result);
    case MSG_CLUB_GUEST_LIST_REQ:
        return withResult<manage_pb::GuestMsgAck>(MSG_CLUB_GUEST_LIST_ACK, request, result);
    case MSG_CLUB_ADMIN_MANAGE_REQ:
        return withResult<manage_pb::VicePresidentManageMsgAck>(MSG_CLUB_ADMIN_MANAGE_ACK, request, result);
    case MSG_CLUB_SUPER_ADMIN_REQ:
        return withResult<manage_pb::TransferClubRsp>(MSG_CLUB_SUPER_ADMIN_ACK, request, result);
    // This shows when such a request arrives, not when refuse() is called, and qFatal() then ends
    // the program.
    default:
        qFatal("refuse() doesn't know the answer to 0x%x: use answerWith()", request.command);
    }
}

Switchboard::Interceptor answerOf(CommandId answer, const QByteArray &body)
{
    // The body is captured by value, since the rule outlives the call that made it. The game id
    // comes from each request.
    return [=](PlayerConnection &connection, const Frame &frame) { connection.send(answer, frame.gameId, body); };
}

QByteArray encodeDamaged(Frame frame)
{
    // The length byte 0x7f promises 127 bytes, and 4 follow. The body is replaced before encoding,
    // so the damage lies in the message and not in the frame around it.
    frame.body = "\x0a\x7f cut"; // field 1 announces more bytes than follow
    return frame.encode();
}

} // namespace

Levers::Levers(Ports &ports, Switchboard &switchboard, Accounts &accounts)
    : m_ports(ports), m_switchboard(switchboard), m_accounts(accounts)
{
    switchboard.setInterceptor(std::bind_front(&Levers::intercept, this));
    // A client that connects during a freeze, or while frames are split, must meet the same
    // network as the others.
    connect(&switchboard, &Switchboard::connectionOpened, this,
            [this](PlayerConnection *connection) { connection->setWire(m_wire); });
}

void Levers::ignore(CommandId request, int times)
{
    // Doing nothing also uses up a turn: after `times` requests the command is dispatched again.
    m_rules[request] = {[](PlayerConnection &, const Frame &) {}, times};
}

void Levers::refuse(CommandId request, int result, int times)
{
    const auto answer = [result](PlayerConnection &connection, const Frame &frame) {
        const Frame refusal = refusalOf(frame, result);
        connection.send(refusal.command, refusal.gameId, refusal.body);
    };
    m_rules[request] = {answer, times};
}

void Levers::answerWith(CommandId request, CommandId answer, const Message &message, int times)
{
    // Serialised once and here, so a message that can't be serialised fails in the test's own call
    // and not at some later request.
    m_rules[request] = {answerOf(answer, serialiseBody(message).value()), times};
}

void Levers::sayBusy(CommandId request, int times)
{
    m_rules[request] = {answerOf(MSG_LOGIC_SERVER_FAKE_DEATH, {}), times};
}

void Levers::answerWithError(CommandId request, const QString &words, Notices::ErrorType type)
{
    answerWith(request, MSG_SERVER_ERROR, Notices::errorMessage(words, type));
}

void Levers::delay(CommandId request, Milliseconds delay, int times)
{
    const auto dispatchLater = [this, delay](PlayerConnection &connection, const Frame &frame) {
        // The connection is the parent of the wait, so the captured reference can't outlive it. It
        // may be closed but not yet deleted, hence the check. The frame goes straight to
        // dispatch(), so it is neither recorded nor delayed a second time.
        Later::run(delay, &connection, [this, &connection, frame] {
            if (connection.isOpen())
                m_switchboard.dispatch(connection, frame);
        });
    };
    m_rules[request] = {dispatchLater, times};
}

void Levers::damageAnswer(CommandId request, int times)
{
    encodeAnswers(request, encodeDamaged, times);
}

void Levers::answerTwice(CommandId request, int times)
{
    // Both copies are in one byte array, so they go out back to back with no other frame between
    // them.
    const auto encodeTwice = [](const Frame &frame) { return frame.encode().repeated(2); };
    encodeAnswers(request, encodeTwice, times);
}

void Levers::release(CommandId request)
{
    // Hang-ups are kept apart from the rules, because a command can have both; they must be
    // removed separately.
    m_rules.remove(request);
    m_hangUps.remove(request);
}

void Levers::refuseLogin(int result, int times)
{
    refuse(REQ_LOGIN, result, times);
}

void Levers::closeConnections()
{
    // Runs over a copy, which stays valid if closing a connection changes the switchboard's list.
    for (PlayerConnection *connection : QList(m_switchboard.connections()))
        connection->close("by the hall");
}

void Levers::closeConnection(UserId id)
{
    if (PlayerConnection *connection = m_switchboard.connectionOf(id))
        connection->close("by the hall");
}

void Levers::forgetLogins()
{
    for (PlayerConnection *connection : m_switchboard.connections())
        m_switchboard.logOut(*connection);
}

void Levers::freeze(bool frozen)
{
    // Only this field changes: a piece size or patience set earlier outlasts the freeze.
    m_wire.frozen = frozen;
    applyWire();
}

void Levers::tolerateSilence()
{
    m_wire.patient = true;
    applyWire();
}

void Levers::splitFrames(qsizetype pieceSize)
{
    m_wire.pieceSize = pieceSize;
    applyWire();
}

void Levers::joinFrames(const std::function<void()> &sending)
{
    // While holding, connections only pile up what is written. The second applyWire() is what
    // sends the pile, as setWire() writes whatever is pending. With a piece size set, it still
    // leaves in pieces.
    m_wire.holding = true;
    applyWire();
    sending();
    m_wire.holding = false;
    applyWire();
}

void Levers::sendBytes(const QByteArray &bytes)
{
    for (PlayerConnection *connection : m_switchboard.connections())
        connection->write(bytes);
}

void Levers::sendOversizedFrame()
{
    // One byte above the largest body is enough to go over the limit.
    sendBytes(Frame{MSG_GAME_SEND_SCROLL_MES, GAME_ID, 0, QByteArray(Frame::maxBodySize + 1, 0)}.encode());
}

int Levers::count(CommandId request) const
{
    // Counts only what is still kept: nothing from before forgetRequests(), and nothing that the
    // limit has pushed out.
    return int(std::ranges::count(m_requests, request, &Frame::command));
}

Frame Levers::lastFrame(CommandId request) const
{
    // Searches from the end, where the newest requests are.
    const auto found = std::ranges::find(m_requests.rbegin(), m_requests.rend(), request, &Frame::command);
    return found == m_requests.rend() ? Frame() : *found;
}

void Levers::intercept(PlayerConnection &connection, const Frame &frame)
{
    // Recorded before any rule runs, so that ignored and refused requests count too. Room is made
    // before appending, so the list never exceeds its limit.
    if (m_requests.size() == requestsKept)
        m_requests.removeFirst();
    if (m_remembersRequests)
        m_requests.append(frame);

    const auto rule = m_rules.find(frame.command);
    // A used-up rule stays in the hash at 0 and counts as none, until another replaces it or
    // release() removes it.
    if (rule == m_rules.end() || rule->timesLeft <= 0) {
        m_switchboard.dispatch(connection, frame);
    } else {
        // With times = 2, the first two requests get the rule and the third is dispatched.
        --rule->timesLeft;
        rule->apply(connection, frame);
    }
    // Comes last, so that an answer given at once is written before the socket goes. A delayed
    // request is not carried out in this case, as its connection is closed by the time the wait
    // ends.
    if (m_hangUps.contains(frame.command))
        connection.close("by the hall");
}

void Levers::encodeAnswers(CommandId request, PlayerConnection::Encoder encoder, int times)
{
    // The encoder is set only while dispatch() runs. It changes each frame sent to this connection
    // in that time, pushes included, but not an answer that is sent later.
    const auto dispatchEncoded = [this, encoder](PlayerConnection &connection, const Frame &frame) {
        connection.setEncoder(encoder);
        m_switchboard.dispatch(connection, frame);
        connection.setEncoder({});
    };
    m_rules[request] = {dispatchEncoded, times};
}

void Levers::applyWire()
{
    // A copy again: setWire() also reads what has been waiting, and that can close connections.
    for (PlayerConnection *connection : QList(m_switchboard.connections()))
        connection->setWire(m_wire);
}

} // namespace hall
