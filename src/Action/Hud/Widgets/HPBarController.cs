/*
 * Shows one character's HP, type and fall, and can be handed from one character to another.
 * UpdateSettings drives it: a new handle leads to Init, then the state is chosen, then distress
 * and HP are compared with what is shown. Reset lets go of the character and hides the object.
 */
using System.Numerics;

namespace Qov;

/// <summary>How much somebody still bears, over his head or beside his picture; in a quest, a mark over who has fallen.</summary>
public partial class HPBarController : Component
{
    public enum State { None, Hpbar, Knockout }

    [Authored] HpBar hpbar;
    [Authored] Animator animator;
    [Authored] List<SceneObject>? statueTypeIconList;
    [Authored(Plays = "In")] Animator? knockoutAnimator;

    CharacterSide side;
    State state;
    bool isMoribund;

    public bool IsKnockout => state == State.Knockout;

    /// <summary>Whom it was set up for.</summary>
    public ObjectHandle targetObjHandle { get; private set; }

    protected override void OnCreate() => knockoutAnimator?.Prepare();

    /// <summary>It can be given to somebody else.</summary>
    public void Reset()
    {
        // With the handle gone, the next UpdateSettings runs Init again, even for the same
        // character.
        targetObjHandle = default;
        SetState(State.None);
        Object.Active = false;
    }

    void SetState(State next)
    {
        if (next == state)
            return;
        state = next;
        // Without a knockout animator the state is still recorded, so IsKnockout holds, but no
        // parts are switched.
        if (knockoutAnimator is null)
            return;
        hpbar.Object.Active = state == State.Hpbar;
        // Looks the character up by targetObjHandle, so Init has to set that first. In other
        // states null turns the type icons off.
        ShowType(state == State.Hpbar ? GameObjectManager.Instance.GetObject<CharacterObject>(targetObjHandle) : null);
        knockoutAnimator.Object.Active = IsKnockout;
        if (IsKnockout)
            knockoutAnimator.Play("In");
    }

    void ShowType(CharacterObject? character)
    {
        // A missing list ends the loop at once, since a comparison with null is false. Type 1
        // lights index 0; no character lights none.
        for (int i = 0; i < statueTypeIconList?.Count; i++)
            statueTypeIconList[i].Active = (int?)character?.Status?.GetStatueType() == i + 1;
    }

    void Init(CharacterObject character)
    {
        targetObjHandle = character.Handle;
        side = character.Side;
        // Matches the "Player" trigger below; one who is already moribund gets "Pinch" later in
        // the same UpdateSettings.
        isMoribund = false;
        hpbar.IsFriend = side == CharacterSide.Player;
        animator.SetTrigger(side == CharacterSide.Player ? "Player" : "Enemy");
        ShowType(character);
    }

    public void UpdateSettings(CharacterObject character)
    {
        if (character.Status is not { } status)
            return;
        if (character.Handle != targetObjHandle)
            Init(character);
        // Only in Vorlan mode does a death lead to the knockout mark; elsewhere the bar stays.
        bool hasFallen = status.IsDead() && BattleManager.Instance.battleMode == BattleManager.BattleMode.Vorlan;
        SetState(hasFallen ? State.Knockout : State.Hpbar);
        // Only the own ones cry for help.
        if (side == CharacterSide.Player && isMoribund != character.IsMoribund)
            animator.SetTrigger((isMoribund = character.IsMoribund) ? "Pinch" : "Player");
        if (hpbar.Hp != status.GetHp() || hpbar.MaxHp != status.GetHpMax())
            hpbar.SetHp(status.GetHp(), status.GetHpMax());
    }

    /// <summary>Over his head.</summary>
    public static Vector3 PlaceOver(CharacterObject character, float fromModel, float otherwise) =>
        character.Position + new Vector3(0, character.ModelParameter is { } model ? model.hpbarShowOffsetY + fromModel : otherwise, 0);
}
