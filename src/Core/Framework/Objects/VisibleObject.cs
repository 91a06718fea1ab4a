using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace GwSystem.GwObject;

/// <summary>An object that can be shown and hidden without resting: hidden, it lives on.</summary>
public partial class VisibleObject : BaseObject
{
    /// <summary>Each search fills it anew.</summary>
    static readonly List<Renderer> found = new(64);

    Renderer[]? renderers;

    public bool Visible { get; private set; } = true;

    /// <summary>Those of the object and of what is shown below it, as they were when somebody first needed them.</summary>
    public ReadOnlySpan<Renderer> Renderers
    {
        get
        {
            CheckRendererExist();
            return renderers;
        }
    }

    /// <summary>Whether any camera has it in its picture.</summary>
    public bool IsRendered
    {
        get
        {
            foreach (var renderer in Renderers)
                if (renderer.IsSeen)
                    return true;
            return false;
        }
    }

    protected override void OnFirstFrame() => CheckRendererExist();

    [MemberNotNull(nameof(renderers))]
    public bool CheckRendererExist()
    {
        if (renderers is null)
        {
            // Its own ones count even if it isn't active yet.
            found.Clear();
            for (int i = 0; i < Object.Components.Count; i++)
                if (Object.Components[i] is Renderer own)
                    found.Add(own);
            for (int i = 0; i < Object.Children.Count; i++)
                Object.Children[i].Collect(found, withHidden: false);
            renderers = [.. found];
            found.Clear();
        }
        return true;
    }

    public virtual void SetVisibility(bool visible)
    {
        if (Visible == visible)
            return;
        Visible = visible;
        OnVisibilityChanged();
    }

    protected virtual void OnVisibilityChanged()
    {
        foreach (var renderer in Renderers)
            renderer.Enabled = Visible;
    }

    /// <summary>Of the figures; null leaves it as it is. Shadows fall on the ground alone, so there is nothing to receive.</summary>
    public virtual void SetShadowMode(bool? castShadow, bool? receiveShadow = null)
    {
        foreach (var renderer in Renderers)
            if (renderer is MeshRenderer figure)
                figure.CastsShadow = castShadow ?? figure.CastsShadow;
    }

    /// <summary>The light that falls on this figure alone.</summary>
    public void SetCharacterLightColor(Color color, bool on)
    {
        SetLook("_LightColor", on ? new Vector4(color.R, color.G, color.B, 1) : Vector4.One);
    }

    /// <summary>Sets a value of its figures' materials. Lights that hang on them keep their own: they serve others later.</summary>
    public void SetLook(string name, Vector4 value)
    {
        foreach (var renderer in Renderers)
            if (renderer is MeshRenderer)
                renderer.OwnMaterial.Set(name, value);
    }

    /// <summary>
    /// Blows light it up, and it fades where it stands before others: its surfaces get materials of their own now, not in a fight.
    /// </summary>
    public void OwnMaterials()
    {
        foreach (var surface in Object.GetAll<MeshRenderer>())
        {
            surface.OwnMaterial.Set("_LightColor", Vector4.One);
            surface.OwnMaterial.Set("_DitherAlpha", 1);
        }
    }

    /// <summary>Greyed by a house where nobody dusts: both sides of a match may have brought the same statue.</summary>
    public void Weather()
    {
        const float grey = 0.35f, fromBelowItsFeet = -10;
        SetLook("_Crust", new Vector4(grey, 0, fromBelowItsFeet, 0));
    }

    /// <summary>For figures whose clips carry them away from their object: cameras look for them where they really are.</summary>
    public void SetBoundsUpdateEnable(bool enable)
    {
        foreach (var renderer in Renderers)
            if (renderer is MeshRenderer figure)
                figure.BoundsFollowPose = enable;
    }
}
