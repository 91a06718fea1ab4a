using System.Numerics;

namespace Qov;

/// <summary>How much somebody still bears, over his head or beside his picture.</summary>
public partial class HPBarController : Component
{
    [Authored] HpBar hpbar;
    [Authored] Animator animator;
    [Authored] List<SceneObject>? statueTypeIconList;

    CharacterSide side;

    /// <summary>Whom it was set up for.</summary>
    public ObjectHandle targetObjHandle { get; private set; }

    /// <summary>It can be given to somebody else.</summary>
    public void Reset()
    {
        targetObjHandle = default;
        Object.Active = false;
    }

    void Init(CharacterObject character)
    {
        targetObjHandle = character.Handle;
        side = character.Side;
        hpbar.IsFriend = side == CharacterSide.Player;
        animator.SetTrigger(side == CharacterSide.Player ? "Player" : "Enemy");
        for (int i = 0; i < statueTypeIconList?.Count; i++)
            statueTypeIconList[i].Active = (int?)character.Status?.GetStatueType() == i + 1;
    }

    public void UpdateSettings(CharacterObject character)
    {
        if (character.Status is not { } status)
            return;
        if (character.Handle != targetObjHandle)
            Init(character);
        // Only the own ones cry for help.
        if (side == CharacterSide.Player && CharacterStatus.IsMoribundHp((int)hpbar.Hp, (int)hpbar.MaxHp) != character.IsMoribund)
            animator.SetTrigger(character.IsMoribund ? "Pinch" : "Player");
        if (hpbar.Hp != status.GetHp() || hpbar.MaxHp != status.GetHpMax())
            hpbar.SetHp(status.GetHp(), status.GetHpMax());
    }

    /// <summary>Over his head.</summary>
    public static Vector3 PlaceOver(CharacterObject character, float fromModel, float otherwise) =>
        character.Position + new Vector3(0, character.ModelParameter is { } model ? model.hpbarShowOffsetY + fromModel : otherwise, 0);
}
