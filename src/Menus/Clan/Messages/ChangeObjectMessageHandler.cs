using System.Numerics;
using Type = Qov.Socket.ClanMessageCompiler.Type;

namespace Qov.Socket;

/// <summary>An object of the town and the place that it stands on.</summary>
public sealed record ClanObjectSetInfo(int objectId, int slotIndex);

/// <summary>Keeps the town's objects as the clan has placed them. Each stands there once.</summary>
public sealed class ChangeObjectMessageHandler : IMessageHandler
{
    readonly List<ClanObjectManager.ClanObjectKey> clanObjectKeyList = [];

    public int Priority => (int)ClanManager.MessageHandlerPriority.ChangeObject;
    public bool IsActive => true;

    /// <summary>The clan's manager has the same list.</summary>
    public List<ClanObjectSetInfo> clanObjectSetInfoList { get; } = [];

    /// <summary>Where the map has places for them.</summary>
    public List<Vector3> clanObjectPositionList { get; } = [];

    public void Setup() => ClanManager.Instance.clanObjectSetInfoList = clanObjectSetInfoList;

    public void Cleanup()
    {
        ClanObjectManager.Instance.DestroyAllObject();
        clanObjectSetInfoList.Clear();
        clanObjectPositionList.Clear();
        clanObjectKeyList.Clear();
    }

    public ProcessingResult Processing(MessageCompiler compiler)
    {
        if (!compiler.IsMessage((int)Type.ChangeObject))
            return ProcessingResult.Continue;
        clanObjectSetInfoList.Clear();
        foreach (var change in compiler.GetMessage((int)Type.ChangeObject).OfType<MessageChangeObject>())
            clanObjectSetInfoList.AddRange(change.InfoList);
        UpdateClanObject();
        return ProcessingResult.Continue;
    }

    /// <summary>Takes away what stands there no longer, moves what has another place, and brings what is new.</summary>
    public void UpdateClanObject()
    {
        var objects = ClanObjectManager.Instance;
        clanObjectKeyList.RemoveAll(key =>
        {
            bool isGone = !clanObjectSetInfoList.Exists(info => KeyOf(info) == key);
            if (isGone)
                objects.DestroyObject(key);
            return isGone;
        });
        foreach (var info in clanObjectSetInfoList)
        {
            if (info.slotIndex < 0 || info.slotIndex >= clanObjectPositionList.Count)
                continue;
            var key = KeyOf(info);
            var position = clanObjectPositionList[info.slotIndex];
            if (clanObjectKeyList.Contains(key))
                objects.ChangePositionObject(key, position);
            else if (ClanObjectTable.GetParameter(info.objectId) is { } row
                && objects.CreateObject(key, row.clanObjectmodel + ".bytes", position))
                clanObjectKeyList.Add(key);
        }
    }

    static ClanObjectManager.ClanObjectKey KeyOf(ClanObjectSetInfo info) =>
        new(info.objectId.ToString(System.Globalization.CultureInfo.InvariantCulture));
}
