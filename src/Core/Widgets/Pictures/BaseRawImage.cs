namespace GwSystem.GwUI;

/// <summary>A texture, or a part of it.</summary>
public partial class BaseRawImage : Component
{
    [Authored(Optional = true)] public RawImage? rawImage;

    RawImage? Shown => rawImage ??= Get<RawImage>();

    public void SetImage(Texture? texture) => Shown?.Texture = texture;

    /// <param name="texture">Shown in part.</param>
    /// <param name="uvRect">The part, as shares of the texture from its lower left corner.</param>
    public void SetImage(Texture? texture, Rect uvRect)
    {
        SetImage(texture);
        Shown?.Uv = uvRect;
    }
}
