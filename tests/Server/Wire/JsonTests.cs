/*
 * Pins how Json writes and reads records: the order of keys, the escapes, the stricter form for
 * requests, and what a reader forgives or refuses. The last test finds the record types by
 * reflection, lets Fill and Value put something into their public fields, and compares the text
 * before and after a round trip. Fill and Value call each other, and a falling depth ends the
 * recursion.
 */
using System.Reflection;
using System.Text.Json;
namespace Qov.Tests.Wire;

public class JsonTests
{
    [Fact]
    public void ARecordWritesItsBaseFirstAndLeavesOutWhatIsUnset()
    {
        var drop = new DropResultInfo { dataType = ServerDataType.Item, dataId = "7", areaId = "a\n\"b\"", offset = -1 };
        // The line break and the quotes in areaId come out as escapes, and count and type, which
        // nobody set, as 0 and "".
        Assert.Equal("""{"dataType":3,"dataId":"7","count":0,"areaId":"a\n\"b\"","waveNum":0,"type":"","pivot":"","offset":-1}""", Json.ToText(drop));
        Assert.StartsWith("""{"status":10000,"frenzyTextId":"","userInfoMini":{"id":"","username":"像","userRank":0""",
            Json.ToText(new UserInfoMiniResponse { status = ResponseParameterCode.Status.E_OK, userInfoMini = new() { username = "像" } }));
    }

    [Fact]
    public void ARequestHasEveryKeyAndNoControlCharacters()
    {
        // As a request the tab, CR and LF vanish, so stageId becomes "abc"; without that flag a
        // line break is written as an escape.
        var request = new VorlanStartRequest { stageId = "a\tb\r\nc", stageType = BattleType.DTBattle };
        var empty = """{"rate":0,"add":0}""";
        // Three dollar signs make three braces the mark of an insertion, so the single braces of
        // the JSON stand for themselves.
        Assert.Equal($$$"""
            {"stageId":"abc","teamNo":0,"supportId":"","staminaCoefficientList":{{{empty}}},"expCoefficientList":{{{empty}}},"goldCoefficientList":{{{empty}}},"campaignSkipFlg":0,"tarotInfo":{"tarotId":"","tarotPosition":0},"dungeonStartFlg":0,"dungeonId":"","floorNum":0,"stageType":1,"presetTeamId":""}
            """, System.Text.Encoding.UTF8.GetString(Json.ToBytes(request, request: true).Span));
    }

    [Fact]
    public void ReadingPassesOverWhatItDoesNotKnow()
    {
        // The unknown key comes first and holds nested lists and objects, so the reader must skip
        // all of it to find teamList.
        var reply = Json.Read<TeamInfoResponse>("""
            { "later": [{"a": [1, {}]}], "teamList": [ {"vemoLinkList": [{"dataList": [{"dataId": 3}]}], "teamNum": 2, "stageType": 1}, null, {} ],
              "mindSeqInfo": null, "frenzyTextId": null, "status": 10000 }
            """);
        Assert.Equal(ResponseParameterCode.Status.E_OK, reply.status);
        Assert.Equal("", reply.frenzyTextId);
        // The null in the list and the empty object both become teams with teamNum 0; a null team
        // would throw here.
        Assert.Equal([2, 0, 0], reply.teamList!.Select(team => team.teamNum));
        Assert.Equal(BattleType.DTBattle, reply.teamList![0].stageType);
        Assert.Equal(3, reply.teamList[0].vemoLinkList[0].dataList[0].dataId);
        Assert.Null(Json.Read<TeamInfoResponse>("{}").teamList);
    }

    /// <summary>
    /// ThrowsAny also takes subclasses of JsonException, which the platform's reader throws for
    /// malformed text. 1e9 is valid JSON, but status doesn't take a number in that form.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("""{"status":""")]
    [InlineData("""{"status":"10000"}""")]
    [InlineData("""{"status":1e9}""")]
    [InlineData("""{"frenzyTextId":7}""")]
    [InlineData("""{"teamList":{}}""")]
    public void WhatIsNoSuchRecordIsRefused(string text) => Assert.ThrowsAny<JsonException>(() => Json.Read<TeamInfoResponse>(text));

    /// <summary>It would be infinite, and whoever took it up could never store it again.</summary>
    [Fact]
    public void ANumberTooLargeForItsFieldIsRefused() =>
        Assert.Throws<JsonException>(() => Json.Read<CoefficientData>("""{"rate":1e99}"""));

    [Fact]
    public void EveryRecordSurvivesTheWayThereAndBack()
    {
        // A new record type is tested without a change here, but it needs a public constructor
        // without parameters, because Fill creates it by its type alone.
        foreach (var type in typeof(Record).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Record)) && !type.IsAbstract && !type.IsGenericType))
        {
            var record = Fill(type, 3);
            var text = Json.ToText(record);
            var read = (Record)typeof(Json).GetMethod("Read", [typeof(string)])!.MakeGenericMethod(type).Invoke(null, [text])!;
            // Comparing texts shows any value that reading changed or lost, without a need for
            // equality on the records.
            Assert.Equal(text, Json.ToText(read));
        }
    }

    static Record Fill(Type type, int depth)
    {
        var record = (Record)Activator.CreateInstance(type)!;
        // GetFields returns inherited public fields too, so those of the base records are filled
        // as well.
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            field.SetValue(record, Value(field.FieldType, field.Name, depth));
        return record;
    }

    static object? Value(Type type, string name, int depth)
    {
        // The name makes a mix-up of two fields visible, and the backslash, quotes and é put the
        // escaping to work.
        if (type == typeof(string)) return $"{name} \\ \"é\"";
        if (type == typeof(DateTime)) return new DateTime(2030, 1, 2, 3, 4, 5);
        if (type == typeof(JsonText)) return new JsonText("{\"a\":[1]}"u8.ToArray());
        // Enums and dates are value types too, but ChangeType can't make them from an int, so they
        // must be handled before the general case below. The number is the length of the name:
        // "dataId" gives 6, even if the enum has no such member.
        if (type.IsEnum) return Enum.ToObject(type, name.Length);
        if (type.IsValueType) return Convert.ChangeType(type == typeof(bool) ? 1 : name.Length, type);
        if (!type.IsGenericType) return depth > 0 ? Fill(type, depth - 1) : null;
        var list = (System.Collections.IList)Activator.CreateInstance(type)!;
        // A list of records uses up two levels, one here and one in Fill: from depth 3 the fields
        // of its element are filled at depth 1.
        if (depth > 0) list.Add(Value(type.GenericTypeArguments[0], name, depth - 1));
        return list;
    }
}
