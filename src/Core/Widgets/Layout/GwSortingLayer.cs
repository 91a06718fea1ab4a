namespace GwSystem.GwGraphics;

/// <summary>Puts what its object shows in space before or behind other see-through things, wherever they stand.</summary>
public partial class GwSortingLayer : Component
{
    [Authored]
    public int LayerLevel
    {
        get;
        set
        {
            field = value;
            SetParam();
        }
    }

    protected override void OnCreate() => SetParam();

    public void SetParam()
    {
        foreach (var renderer in Object.Components.OfType<Renderer>())
            renderer.Order = LayerLevel;
    }
}
