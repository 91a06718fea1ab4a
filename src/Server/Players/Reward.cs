/*
 * Describes a gift by kind, id and count; Parse builds it from a table cell, and Times returns a
 * multiplied copy, leaving the reward it is called on unchanged.
 */
namespace Qov.Server;

/// <summary>Something that is given; in a cell "Item:1001:3".</summary>
public sealed class Reward
{
    public ServerDataType dataType;
    [Plain] public string dataId = "";
    public int count = 1;

    public Reward Times(int more) => new() { dataType = dataType, dataId = dataId, count = count * more };

    /// <summary>
    /// Needs exactly three parts, so "Item:1001" throws, as the count may not be left out.
    /// </summary>
    public static Reward Parse(string text) => text.Split(':') is [var type, var id, var count]
        ? new() { dataType = Csv.Value<ServerDataType>(type), dataId = id, count = Csv.Whole(count, text, least: 1) }
        : throw new FormatException($"'{text}' is no reward: write Item:1001:3, the kind, the id and how many");
}
