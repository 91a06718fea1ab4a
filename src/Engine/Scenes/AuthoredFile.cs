namespace Qov.Engine;

/// <summary>
/// One record of authored members as an asset: whatever a text of the content says of one thing, such as all that happens in a figure's
/// clips.
/// </summary>
public static class AuthoredFile
{
    public static ReadOnlySpan<byte> Mark => "QAR1"u8;

    public static T Read<T>(byte[] data) where T : IAuthored, new() => SceneReader.Open(data, Mark).Record<T>();

    /// <summary>Makes assets of this class known; their kind is its name.</summary>
    public static void Register<T>() where T : class, IAuthored, new() =>
        AssetKinds.Register(typeof(T).Name, static (_, bytes) => Read<T>(bytes));
}
