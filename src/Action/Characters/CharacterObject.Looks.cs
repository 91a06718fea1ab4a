using System.Numerics;

namespace Qov;

// How it is seen, and whom it stands in the way of.
public partial class CharacterObject
{
    CharacterVisibilityReason hidden;
    CharacterControllerPushDisableReason unpushed;
    BoxShape? extended;
    float clear = 1;
    bool isWithoutShadow;

    /// <summary>Hidden for a reason, nobody runs against it; it is shown again when no reason is left.</summary>
    public void SetVisibilityWithReason(bool visible, CharacterVisibilityReason reason)
    {
        if (visible && reason != CharacterVisibilityReason.NoReason && !CheckVisibilityReason(reason))
            return;
        if (reason == CharacterVisibilityReason.NoReason)
            hidden = 0;
        else
            hidden = visible ? hidden & ~reason : hidden | reason;
        Get<CapsuleShape>()?.Enabled = hidden == 0;
        SetVisibility(visible && hidden == 0);
    }

    /// <summary>Fades towards so much, pixel by pixel; 1 is all of it.</summary>
    public void Fade(float wanted)
    {
        const float Speed = 9, Done = 0.01f;
        if (clear == wanted)
            return;
        clear = float.Lerp(clear, wanted, 1 - MathF.Exp(-Speed * Clock.RealDelta));
        if (MathF.Abs(clear - wanted) < Done)
            clear = wanted;
        SetLook("_DitherAlpha", new Vector4(clear));
    }

    public bool CheckVisibilityReason(CharacterVisibilityReason reason) => (hidden & reason) != 0;

    protected override void OnVisibilityChanged()
    {
        base.OnVisibilityChanged();
        ObjectMessage.SendMessage(ObjectMessage.Type.CharacterVisibilitySwitched, Object);
    }

    /// <summary>Its layers tell whom it meets, and whose blows it takes.</summary>
    public void JoinSide(CharacterSide side)
    {
        Side = side;
        Object.Find("receiver")?.Layer = (int)GameConst.GetAttackReceiveCollisionLayer(side);
        Object.Find(ModelId)?.SetLayer((int)GameConst.GetFigureLayer(side));
        UpdateLayer();
    }

    /// <summary>Others pass through it.</summary>
    public void SetCharacterControllerPushDisable(CharacterControllerPushDisableReason reason) => SetUnpushed(unpushed | reason);

    public void ReleaseCharacterControllerPushDisable(CharacterControllerPushDisableReason reason) => SetUnpushed(unpushed & ~reason);

    /// <summary>Who walks in town has a layer of his own, and keeps it.</summary>
    void SetUnpushed(CharacterControllerPushDisableReason reasons)
    {
        bool changes = (reasons == 0) != (unpushed == 0);
        unpushed = reasons;
        if (changes)
            UpdateLayer();
    }

    void UpdateLayer() => Object.Layer = (int)(unpushed == 0 ? EnumUtil.CharacterSideToCollisionLayer(Side)
        : EnumUtil.CharacterSideToCharacterCollideThroughCollisionLayer(Side));

    /// <summary>A box that others run against, beside its own body.</summary>
    public void ActivateExtendCollider(Vector3 centre, Vector3 size)
    {
        extended ??= new SceneObject("extended", Object).Add<BoxShape>();
        extended.Object.Layer = Object.Layer;
        extended.Center = centre;
        extended.Size = size;
        extended.Enabled = true;
    }

    public void InactivateExtendCollider() => extended?.Enabled = false;

    /// <summary>The figure beside a main character keeps its shadow.</summary>
    public void SetCastShadowOffTillActionSetEnd(bool set)
    {
        if (!IsMainCharacter || set == isWithoutShadow)
            return;
        isWithoutShadow = set;
        SetShadowMode(castShadow: !set);
    }
}
