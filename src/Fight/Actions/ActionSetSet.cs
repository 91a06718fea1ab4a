/*
 * Makes objects out of the bytes of two kinds of assets: state machines by way of MachineFile, and
 * clips by way of ClipFile. Register hands the reader to AssetKinds, so it has to run before such
 * an asset can be read through there.
 */
namespace Qov;

/// <summary>The action sets of a character, or of all. Their names tell whose they are: "4000_0_ilvaro_act_ATTACK",
/// "common_act_IDLE".</summary>
public sealed record ActionSetSet(MachineTemplate[] actionSetList)
{
    /// <summary>
    /// The record's name is the name of the asset kind; renaming one renames the other.
    /// </summary>
    public static void Register() =>
        AssetKinds.Register(nameof(ActionSetSet), static (_, bytes) => Read(bytes));

    public static ActionSetSet Read(byte[] bytes) => new(MachineFile.Read(bytes));
}

/// <summary>A character's clips for the battles: "4000_0_ilvaro_ATTACK".</summary>
public sealed record AnimationClipSet(Clip[] animationClipList)
{
    public static void Register() => AssetKinds.Register(nameof(AnimationClipSet), static (_, bytes) => Read(bytes));

    /// <summary>
    /// The count, then for each clip its length and its bytes. Read relies on this order, so both
    /// change together. Clips of 10 and 20 bytes make 4 + 4 + 10 + 4 + 20 = 42.
    /// </summary>
    public static byte[] Write(IReadOnlyList<Clip> clips)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(clips.Count);
        foreach (var clip in clips)
        {
            byte[] bytes = ClipFile.Write(clip);
            writer.Write(bytes.Length);
            writer.Write(bytes);
        }
        return file.ToArray();
    }

    public static AnimationClipSet Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var clips = new Clip[reader.ReadInt32()];
        for (int i = 0; i < clips.Length; i++)
            clips[i] = ClipFile.Read(reader.ReadBytes(reader.ReadInt32()));
        return new AnimationClipSet(clips);
    }
}
