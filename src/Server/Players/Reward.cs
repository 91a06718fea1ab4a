using System.Globalization;

namespace Qov.Server;

/// <summary>Something that is given; in a cell "Item:1001:3".</summary>
public sealed class Reward
{
    public ServerDataType dataType;
    public string dataId = "";
    public int count = 1;

    public Reward Times(int more) => new() { dataType = dataType, dataId = dataId, count = count * more };

    public static Reward Parse(string text) => text.Split(':') is [var type, var id, var count]
        ? new() { dataType = Csv.Value<ServerDataType>(type), dataId = id, count = int.Parse(count, CultureInfo.InvariantCulture) }
        : throw new FormatException($"'{text}' is no reward");
}
