using Qov;

namespace GwSystem.GwTool;

/// <summary>What happens in one clip or timeline.</summary>
public sealed class FrameEventData(float maxSec)
{
    readonly List<FrameEventKeyData> keys = [];

    /// <summary>Its length.</summary>
    public float MaxSec => maxSec;

    /// <summary>In the order in which they happen at one moment: blows before effects, effects before sounds.</summary>
    public IReadOnlyList<FrameEventKeyData> Keys => keys;

    /// <summary>By the hash of the clip's or timeline's name.</summary>
    public static Dictionary<int, FrameEventData> CreateDictionary(FrameEventAssetData asset)
    {
        const float FrameRate = 60, UnknownSec = 1;
        var table = new Dictionary<int, FrameEventData>();
        foreach (var frames in asset.FrameMax)
            table.TryAdd(HashString.Hash(frames.animName), new FrameEventData(frames.frameMax / FrameRate));
        foreach (var key in asset.AllKeys())
        {
            int id = HashString.Hash(key.animName);
            if (!table.TryGetValue(id, out var data))
                table.Add(id, data = new FrameEventData(UnknownSec));
            data.keys.Add(key);
            key.GetReady();
        }
        return table;
    }
}
