/*
 * Checks the protobuf schemas as data, and some of the classes generated from them in use.
 * initTestCase() lets protoc turn the schemas of the folder into one description and loads it into
 * m_schemas, from which messagesOf() and the tests on structure then read. The tests on extensions
 * don't need that pool: they send generated messages through serialiseBody() and parseBody() and
 * look at what arrives.
 */
#include "kyd_DDZGameMes.pb.h"
#include "kyd_cpt_common.pb.h"
#include "model/WholeFile.h"
#include "protocol/Messages.h"
#include "zhajinhua_message.pb.h"

#include <QDir>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>
#include <google/protobuf/descriptor.pb.h>

using google::protobuf::Descriptor;
using google::protobuf::FileDescriptor;

class SchemasTest : public QObject {
    Q_OBJECT

    google::protobuf::DescriptorPool m_schemas;

    // Lists only top-level messages, not those nested in others. The pointers belong to m_schemas
    // and live as long as it does.
    QList<const Descriptor *> messagesOf(const QString &files)
    {
        QList<const Descriptor *> messages;
        for (const QString &name : QDir(SCHEMA_FOLDER).entryList({files})) {
            // Null for a file that isn't in the pool; its messages are then missing from the
            // result, which the fixed counts below would show.
            const FileDescriptor *file = m_schemas.FindFileByName(name.toStdString());
            for (int index = 0; file && index < file->message_type_count(); ++index)
                messages.append(file->message_type(index));
        }
        return messages;
    }

private slots:
    /// Reads all schemas, where the program links only those that it names.
    void initTestCase()
    {
        const QTemporaryDir folder;
        const QString description = folder.filePath("schemas");
        const QStringList options{"-I", SCHEMA_FOLDER, "--include_imports", "-o", description};
        // The files are passed by bare name, relative to the folder given with -I, so
        // FindFileByName() knows them by the same names.
        QCOMPARE(QProcess::execute(PROTOC, options + QDir(SCHEMA_FOLDER).entryList({"*.proto"})), 0);
        const auto files = parseBody<google::protobuf::FileDescriptorSet>(readWholeFile(description), 0).value();
        // A file can be built only when its imports are in the pool. protoc writes them first, and
        // --include_imports makes sure that they are in the set at all.
        for (const auto &file : files.file())
            QVERIFY(m_schemas.BuildFile(file));
    }

    void noMessageOfTheServersIsMissing()
    {
        // An exact count, so a top-level message added to or removed from these schemas has to be
        // counted here too.
        QCOMPARE(messagesOf("kyd_*.proto").size(), 622);
        QCOMPARE(messagesOf("zhajinhua_message.proto").size(), 117);
    }

    void fieldsAreNumberedByTheirPlaceAndOnlyTheKnownAreRequired()
    {
        QStringList required;
        for (const Descriptor *message : messagesOf("*.proto")) {
            for (int index = 0; index < message->field_count(); ++index) {
                const auto *field = message->field(index);
                // The field at index 0 must have number 1, the next number 2, and so on: a gap or
                // a changed order fails and names the field.
                QVERIFY2(field->number() == index + 1, field->full_name().c_str());
                if (field->is_required())
                    required << QString::fromStdString(message->name() + '.' + field->name());
            }
        }
        // The order is part of the comparison: by file name, then by the place of message and
        // field in the file.
        QCOMPARE(required, QStringList({"GameFrameData.nError", "CptBreakReconnectionAck.resultCode",
                                        "LoginReq.principal", "LoginReq.type"}));
    }

    void twinsOfTheLobbysMessagesTravelAlike()
    {
        for (const std::string name : {"PrepareGameReq", "StartGameReq", "ReqCompareCard", "AutoCompareRsNotify",
                                       "PlayerCard", "PlayerOprtNotify", "CompareResult", "BetRule"}) {
            const Descriptor *lobby = m_schemas.FindFileByName("kyd_poker_message.proto")->FindMessageTypeByName(name);
            const Descriptor *game = m_schemas.FindFileByName("zhajinhua_message.proto")->FindMessageTypeByName(name);
            // Compared first because the loop uses the same index for both; with unequal counts it
            // could run past the lobby's fields.
            QCOMPARE(game->field_count(), lobby->field_count());
            for (int index = 0; index < game->field_count(); ++index) {
                // Names may differ in upper and lower case, which never travels. Type and label
                // shape the bytes and must be equal.
                QCOMPARE(game->field(index)->lowercase_name(), lobby->field(index)->lowercase_name());
                QCOMPARE(game->field(index)->type(), lobby->field(index)->type());
                QCOMPARE(game->field(index)->label(), lobby->field(index)->label());
            }
        }
    }

    void theSnapshotCarriesTheExtensionsOfTwoModules()
    {
        // Both extensions sit in one message, so neither may disturb the other. One that the
        // parser didn't know would end up among the unknown fields, and its value would read as
        // the default.
        const auto &landlord = kyd_DDZGameMes_pb::PokerTableInfo::extend_data;
        const auto &competition = kyd_cpt_common_pb::StartGameMsgAckExt::cptExt;
        kyd_game_message_pb::TableInfo sent;
        sent.MutableExtension(landlord)->set_nextpos(2);
        sent.MutableExtension(competition)->set_position_id(7);

        const auto received = parseBody<kyd_game_message_pb::TableInfo>(serialiseBody(sent).value(), 0).value();
        QCOMPARE(received.GetExtension(landlord).nextpos(), 2);
        QCOMPARE(received.GetExtension(competition).position_id(), 7);
    }

    void theCardGamesTableCarriesItsExtension()
    {
        using namespace zhajinhua_message_pb;
        // This is the TableInfo of zhajinhua_message_pb, not the one in the test above.
        TableInfo sent;
        sent.MutableExtension(DUVTableInfo::extend_data)->set_lunshu(4);
        const auto received = parseBody<TableInfo>(serialiseBody(sent).value(), 0).value();
        QCOMPARE(received.GetExtension(DUVTableInfo::extend_data).lunshu(), 4);
    }
};

QTEST_GUILESS_MAIN(SchemasTest)
#include "SchemasTest.moc"
