using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>A number drawn with pictures of digits, which stand side by side in one texture.</summary>
public partial class BaseFigureBox : Component
{
    [Authored] public int maxDigit = 1;
    [Authored(Optional = true)] public Texture? texture;

    /// <summary>The size of one digit, in pixels of the texture.</summary>
    [Authored] public int useDigitTextureWidth = 0;

    [Authored] public int useDigitTextureHeight = 0;

    /// <summary>Where the digits begin: from the left and from the top, as shares of the texture.</summary>
    [Authored] public float startU = 0;

    [Authored] public float startV = 0;

    /// <summary>Zeros before the number are hidden.</summary>
    [Authored] public bool disableZeroPadding = false;

    readonly List<(long place, RawImage image)> digitRawImageTable = [];

    protected override void OnCreate() => CreateDigits();

    void CreateDigits()
    {
        if (digitRawImageTable.Count > 0)
            return;
        if (Object.NeedArea() is { Flow: Flow.Free } area)
            area.Flow = Flow.Row;
        for (long place = (long)Math.Pow(10, Math.Max(1, maxDigit) - 1); place > 0; place /= 10)
        {
            var item = new SceneObject($"digit_{place}", Object) { LocalScale = new Vector3(1, 1, 0) };
            item.NeedArea();
            var image = item.Add<RawImage>();
            image.TakesTouches = false;
            image.Texture = texture;
            digitRawImageTable.Add((place, image));
        }
    }

    public void SetValue(long value)
    {
        CreateDigits();
        float w = texture is null ? 0 : (float)useDigitTextureWidth / texture.Width, h = texture is null
            ? 0 : (float)useDigitTextureHeight / texture.Height;
        bool isLeading = true;
        foreach (var (place, image) in digitRawImageTable)
        {
            long digit = value / place;
            value %= place;
            isLeading &= digit == 0;
            image.Uv = new Rect(startU + w * digit, 1 - (h + startV), w, h);
            image.Object.Active = !(disableZeroPadding && isLeading && place > 1);
        }
    }
}
