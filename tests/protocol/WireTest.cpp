/*
 * Pins down the formats that travel: the frame, the protobuf body inside it and the masked text
 * list of servers. A FrameReader is given the stream in pieces and next() hands out whole frames
 * until none is left, while serialiseBody() and parseBody() return nothing for what they refuse,
 * and log it. Some expected values are written out byte by byte, because a round trip alone
 * wouldn't notice a change made on both sides.
 */
#include "kyd_login_cmd.pb.h"
#include "protocol/LineList.h"
#include "protocol/Messages.h"

#include <QTest>

using kyd_login_cmd_pb::LoginReq;
using kyd_login_cmd_pb::LoginResp;

class WireTest : public QObject {
    Q_OBJECT

private slots:
    void aFrameIsFourBigEndianNumbersAndTheBody()
    {
        // In groups of four bytes: 00000002 is the length of the body, then come 00c30004,
        // 00080701 and 00000102 (258), and 6869 is "hi".
        QCOMPARE((Frame{0xc30004, 0x80701, 258, "hi"}.encode().toHex()), "0000000200c3000400080701000001026869");
    }

    void framesSurviveAnyCutOfTheStream()
    {
        const QList<Frame> frames{{1, 2, 3, "first"}, {4, 5, 6, ""}, {0xffffffff, 8, 9, QByteArray(40, 'x')}};
        QByteArray stream;
        for (const Frame &frame : frames)
            stream += frame.encode();

        // From single bytes up to all 93 at once: three headers of 16 bytes and bodies of 5, 0 and
        // 40.
        for (qsizetype piece = 1; piece <= stream.size(); ++piece) {
            FrameReader reader;
            QByteArray again;
            for (qsizetype at = 0; at < stream.size(); at += piece) {
                reader.append(stream.mid(at, piece));
                // One piece may complete several frames or none, hence a loop.
                while (const auto frame = reader.next())
                    again += frame->encode();
            }
            QCOMPARE(again, stream);
        }
    }

    void theHeaderOfAnOversizedFrameBreaksTheStream()
    {
        FrameReader reader;
        reader.append(Frame{1, 0, 0, QByteArray(Frame::maxBodySize, 'x')}.encode());
        // Only the header is appended: the reader must refuse the frame by the length it
        // announces, without waiting for the body.
        reader.append(Frame{2, 0, 0, QByteArray(Frame::maxBodySize + 1, 'x')}.encode().first(Frame::headerSize));
        QVERIFY(reader.next());
        // The frame of exactly the greatest size is fine, and the stream isn't broken before
        // next() gets to the second header.
        QVERIFY(!reader.isBroken());
        QVERIFY(!reader.next());
        QVERIFY(reader.isBroken());
    }

    void aMessageTravelsInTheStandardForm()
    {
        LoginReq request;
        request.set_principal("a");
        request.set_type(3);
        // 0a is field 1 with a length, 01 that length and 61 the "a"; 10 is field 2 as a number
        // and 03 its value.
        QCOMPARE(serialiseBody(request).value().toHex(), "0a01611003");
        QCOMPARE(parseBody<LoginReq>(QByteArray::fromHex("0a01611003"), 1).value().type(), 3);
        // An empty body is a whole message when no field is required, and its fields read as their
        // defaults.
        QCOMPARE(parseBody<LoginResp>({}, 1).value().result(), 0);
    }

    void aBadBodyIsRefusedAndLogged_data()
    {
        QTest::addColumn<QByteArray>("body");
        QTest::newRow("garbage") << QByteArray::fromHex("ffffff");
        // Field 1 announces five bytes, but only one follows.
        QTest::newRow("cut") << QByteArray::fromHex("0a0561");
        QTest::newRow("required field missing") << QByteArray::fromHex("0a0161");
    }

    void aBadBodyIsRefusedAndLogged()
    {
        QFETCH(QByteArray, body);
        QTest::ignoreMessage(QtWarningMsg, "dropped a body that doesn't parse, cmd:0xf00001 size:3");
        QVERIFY(!parseBody<LoginReq>(body, 0xf00001));
    }

    void whatCannotTravelIsNotSerialised()
    {
        LoginReq request;
        // Too long and without its type as well: the missing field is reported first. Once the
        // type is set, the size alone is the reason.
        request.set_principal(std::string(Frame::maxBodySize, 'x'));
        QTest::ignoreMessage(QtWarningMsg, "refused an incomplete kyd_login_cmd_pb.LoginReq");
        QVERIFY(!serialiseBody(request));

        request.set_type(3);
        QTest::ignoreMessage(QtWarningMsg, "refused an oversized kyd_login_cmd_pb.LoginReq");
        QVERIFY(!serialiseBody(request));
    }

    void theMasksTakeTurnsBeginningWithTheFirst()
    {
        // 61 ^ 01 = 60, 61 ^ f0 = 91, and the third byte takes the first mask again.
        QCOMPARE(LineList::mask("aaa", 0x01, 0xf0).toHex(), "609160");
        QCOMPARE(LineList::unmask(QByteArray::fromHex("609160"), 0x01, 0xf0), "aaa");
    }

    void theLineListKeepsOnlyWellFormedLines()
    {
        const QList<ServerEntry> servers{{"127.0.0.1", 9104, ServerEntry::Address, false},
                                         {"gate.example.org", 443, ServerEntry::DomainName, true}};
        // Each line breaks one rule: too few words, a port outside 1 to 65535, a last word other
        // than 0 or 1, a slash or a foreign byte in the name, a word too many.
        const QByteArray bad =
            "\nhost\nhost 0 0\nhost 65536 0\nhost 80 2\nhost -1 0\nho/st 80 1\nhost 80 1 x\n\xff 80 0\n";
        QCOMPARE(LineList::format(servers), "127.0.0.1 9104 0\ngate.example.org 443 1\n");
        // Bad lines stand on both sides of the good ones, so skipping one mustn't swallow its
        // neighbour. Line ends with a carriage return are accepted too.
        QCOMPARE(LineList::parse(bad + LineList::format(servers).replace("\n", "\r\n") + bad), servers);
    }
};

QTEST_GUILESS_MAIN(WireTest)
#include "WireTest.moc"
