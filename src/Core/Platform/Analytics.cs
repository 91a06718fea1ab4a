namespace Qov;

/// <summary>
/// What the phone's push, analytics and attribution services would be told. This machine has none: nothing leaves it,
/// the latest entries can be read here.
/// </summary>
public static class Analytics
{
    const int Kept = 100;

    static readonly Queue<(string Name, string Value)> sent = [];

    public static IReadOnlyCollection<(string Name, string Value)> Sent => sent;

    public static void SetTag(string name, string value) => Add(name, value);

    public static void Send(string name, string value = "") => Add(name, value);

    static void Add(string name, string value)
    {
        sent.Enqueue((name, value));
        if (sent.Count > Kept)
            sent.Dequeue();
    }
}
