/*
 * Pins down the record file format, the folders for records, the reading of the server's index
 * pages and the arithmetic of days, all without a window or a server. The format is tested from
 * both sides: the exact text that is written, and what the reader accepts or refuses. Small
 * helpers wrap a field or an entry in an otherwise readable record, so that each refusal comes
 * from the one thing that was changed.
 */
#include "tools/replay/records/RecordFile.h"
#include "tools/replay/records/RecordDay.h"
#include "tools/replay/records/RecordFolders.h"
#include "tools/replay/records/RecordServer.h"

#include <QTemporaryDir>
#include <QTest>

namespace {

// The size agrees with the buffer: 0AFF is two bytes.
const QByteArray goodFields = "buffer = [[0AFF]], size = 2, cmd = 5, time = 7";

QByteArray withList(const QByteArray &entries)
{
    return "local M = { msg_array = {" + entries + "} } return M";
}

/// A key that stands twice takes its later value.
QByteArray withField(const QByteArray &field)
{
    return withList("[1] = {" + goodFields + ", " + field + '}');
}

} // namespace

class RecordFileTest : public QObject {
    Q_OBJECT
private slots:
    void aRecordIsWrittenAndReadBack()
    {
        // The second message holds the edge values: an empty body, game 0 and a negative time. The
        // command 0xc30004 is written in decimal, as 12779524.
        const TableRecord record{
            12, 345, "1.0", {{1, {0xc30004, 526081, 1505433600, "\x0a\xff"}}, {2, {7, 0, -1, ""}}}};
        const QByteArray text = RecordFile::parseTable(record).join();
        QCOMPARE(text,
                 "local M = {\ntable_id = 12,\nuser_id = 345,\nclient_vs = [[1.0]],\nmsg_array = {\n"
                 "[1] = {\nbuffer = [[0AFF]],\nsize = 2,\ncmd = 12779524,\ngameId = 526081,\ntime = 1505433600,\n},\n"
                 "[2] = {\nbuffer = [[]],\nsize = 0,\ncmd = 7,\ngameId = 0,\ntime = -1,\n},\n},\n}\n\nreturn M");
        QVERIFY(RecordFile::read(text) == record);
        QCOMPARE(RecordFile::nameOf(record), "12_345.rec");
        // Every shorter beginning of the text must be refused, so a file cut off anywhere is never
        // taken for a whole one. No line break follows the last M, so even the loss of one byte
        // counts.
        for (qsizetype length = 0; length < text.size(); ++length)
            QVERIFY2(!RecordFile::read(text.first(length)), text.first(length));
    }

    void theReaderTakesAllThatTheGrammarAllows()
    {
        // Key [1] stands twice, first as a number and then as a table, and cmd goes from 1 to 9.0;
        // the later value holds each time. 1e2 is read as 100, buffer 41 as "A", and a missing
        // gameId as 0. Unknown keys are skipped, and a size that doesn't match the body is no
        // error.
        const auto record =
            RecordFile::read("\r\n local\t_r2={other={[3]={x=-1.5E+3}},note=[[a\n]b]],msg_array={[1]=4,"
                             "[ 1 ]={time=1e2,cmd=1,cmd=9.0,size=4e9,func_name=[[f]],buffer=[[41]]}}}return _r2\n");
        QVERIFY(record == TableRecord({.msg_array = {{1, {9, 0, 100, "A"}}}}));
    }

    void formatErrors_data()
    {
        QTest::addColumn<QByteArray>("text");
        const auto row = [](const char *name, const QByteArray &text) { QTest::newRow(name) << text; };
        row("odd digits", withField("buffer = [[0AF]]"));
        row("wrong digits", withField("buffer = [[0G]]"));
        // Two digits make a byte, so this body is one byte above the limit.
        row("body too large", withField("buffer = [[" + QByteArray(2 * Frame::maxBodySize + 2, '0') + "]]"));
        // A reader that called itself for each level could run out of stack here before it refused
        // the text.
        row("deep nesting", withField(QByteArray("a={").repeated(100'000) + QByteArray(100'000, '}')));
        row("huge command", withField("cmd = 1e99"));
        row("negative command", withField("cmd = -1"));
        row("broken command", withField("cmd = 1.5"));
        // Too large for a double, which would make it infinite.
        row("endless time", withField("time = 1e999"));
        row("size as a text", withField("size = [[2]]"));
        row("hexadecimal number", withField("cmd = 0x10"));
        row("a call", withField("x = run()"));
        row("no comma", withField("x = 1 y = 2"));
        row("no time", withList("[1] = {buffer = [[]], size = 0, cmd = 1}"));
        row("entry that is no table", withList("[1] = 5"));
        row("no list", "local M = { msg_array = 1 } return M");
        row("another name", "local M = { msg_array = {} } return N");
        row("more behind the end", withList("") + " x");
    }

    void formatErrors()
    {
        QFETCH(QByteArray, text);
        // Shows that the frame around the field is readable, so a refusal below is due to the
        // row's own text.
        QVERIFY(RecordFile::read(withField("x = 1")));
        QVERIFY(!RecordFile::read(text));
    }

    void numbersStayAsWritten()
    {
        // A gap means that the numbers don't run from 1 without a hole. The order in the file
        // doesn't matter, so 2, 1 has none, while 2, 3 lacks the 1. The last number doesn't fit
        // into 64 bits and must still give a readable record with a gap.
        const std::pair<QByteArrayList, bool> cases[] = {
            {{}, false},        {{"2", "1"}, false},         {{"2", "3"}, true},
            {{"0", "2"}, true}, {{"1", "4000000000"}, true}, {{"1", "99999999999999999999999"}, true}};
        for (const auto &[numbers, hasGap] : cases) {
            QByteArray entries;
            for (const QByteArray &number : numbers)
                entries += '[' + number + "] = {" + goodFields + "},";
            const auto record = RecordFile::read(withList(entries));
            QVERIFY2(record && record->hasGap() == hasGap, entries);
        }
    }

    void noNameLeadsOutOfItsFolder()
    {
        const QTemporaryDir data;
        const RecordFolders folders(data.path());
        QVERIFY(folders.write(true, "a.rec", "local") && folders.write(false, "b.rec", "")
                && folders.write(false, "notes", ""));
        // The first name leads from the download folder to the a.rec written above. That file
        // exists, so only the check of the name can refuse it.
        for (const QString name : {"../../local/526080/a.rec", "", ".", "..", "a\\b", "a\tb"})
            QVERIFY2(!folders.checkFileDownload(name) && !folders.read(false, name) && !folders.write(false, name, "x"),
                     qPrintable(name));

        // Listing and clearing touch .rec files alone: notes is not listed and outlives the
        // clearing, as does the local a.rec.
        QCOMPARE(folders.getFileNamesAtDir(false), {"b.rec"});
        folders.removeDownloads();
        QVERIFY(!folders.checkFileDownload("b.rec") && folders.checkFileDownload("notes"));
        QVERIFY(folders.read(true, "a.rec") == "local");
    }

    void indexPagesGiveTheirLinks()
    {
        // Names come from the text of the links, not from href, and lose their blanks, so "10 1/"
        // becomes "101/". Links outside the first pre block don't count.
        QCOMPARE(RecordServer::parseServerHtml("</pre><a>no</a><pre><a href=\"../\">../</a> 15-Sep-2017 -\n"
                                               "<a href=\"x\">10 1/</a> 15-Sep-2017 12\n</pre><pre><a>no</a></pre>"),
                 QStringList({"../", "101/"}));
        QVERIFY(RecordServer::parseServerHtml("<a href=\"x\">x</a></pre>").isEmpty());
        QVERIFY(RecordServer::parseServerHtml("<pre><a href=\"x\">x</a>").isEmpty());
    }

    void daysAreSteppedAndCountedBack()
    {
        RecordDay day{2017, 1, 1};
        day.stepDay(-1);
        QCOMPARE(day.text(), "2016-12-31");
        // A step by a month keeps the day: 31 December goes to 31 January and then to 31 February,
        // which no calendar has.
        day.stepMonth(1);
        day.stepMonth(1);
        QCOMPARE(day.text(), "2017-02-31");
        QCOMPARE(RecordDay({2016, 3, 2}).daysBefore(2).text(), "2016-02-29");
        // Zero days back leaves even a 31 April as it stands; one day back gives a real date
        // again.
        QCOMPARE(RecordDay({2017, 4, 31}).daysBefore(0).text(), "2017-04-31");
        QCOMPARE(RecordDay({2017, 4, 31}).daysBefore(1).text(), "2017-04-30");
    }
};

QTEST_GUILESS_MAIN(RecordFileTest)
#include "RecordFileTest.moc"
