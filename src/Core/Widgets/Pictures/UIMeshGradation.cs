namespace GwSystem.GwUI;

public enum MergeType { Vertical, Horizontal, Both }

/// <summary>Colours a picture or text from edge to edge, in place of its own colour.</summary>
public partial class UIMeshGradation : Component
{
    const int Strips = 16;

    [Authored] public bool use = true;
    [Authored] public MergeType mergeType = MergeType.Vertical;
    [Authored] public Color colorTop = Color.White;
    [Authored] public Color colorButton = Color.White;
    [Authored] public Color colorLeft = Color.White;
    [Authored] public Color colorRight = Color.White;

    protected override void OnCreate()
    {
        if (Get<Graphic>() is not { } graphic)
            return;
        graphic.Shading = Shade;
        graphic.Strips = mergeType == MergeType.Vertical ? 1 : Strips;
    }

    /// <param name="own">The graphic's own colour.</param>
    /// <param name="x">How far from the left, from 0 to 1.</param>
    public Paint Shade(Color own, float x)
    {
        if (!use || !IsActive)
            return own;
        var across = mergeType == MergeType.Vertical ? Color.White : Color.Lerp(colorLeft, colorRight, x);
        return mergeType == MergeType.Horizontal ? across : new Paint(colorTop * across) { Bottom = colorButton * across };
    }
}
