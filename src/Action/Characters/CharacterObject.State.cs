using System.Numerics;

namespace Qov;

// How it is now.
public partial class CharacterObject
{
    int felled;

    public int ActionStage { get; private set; }
    public int AttackContinueCount { get; private set; }
    public int AttackMissCountWithOutBullet { get; private set; }

    /// <summary>Of a pair, what both have felled.</summary>
    public int KillOtherCharacterCount { get => Main.felled; private set => Main.felled = value; }

    /// <summary>How often its side has called its assist.</summary>
    public int AssistUseCount { get; private set; }
    public (int level, bool max) ChargeLevel { get; private set; }
    public int SpSkillVariation { get; set; }
    public bool IsMoribund => CharacterStatus.IsMoribundHp(status.GetHp(), status.GetHpMax());
    public bool CameraShakePermission { get; set; }
    public bool CameraChangePermission { get; set; }

    /// <summary>Nothing can kill it.</summary>
    public bool TutorialMode { get; set; }

    /// <summary>The player touched it in this frame.</summary>
    public bool MyPageTouch { get; set; }
    public bool IsHighModeBegunInCurrentActionSet { get; private set; }
    public ObjectHandle CaughtHitStopCharacterHandle { get; set; }

    public void SetActionStage(int stage)
    {
        if (ActionStage == stage)
            return;
        ActionStage = stage;
        ObjectMessage.SendMessage(ObjectMessage.Type.ActionStageChanged, Object, stage);
    }

    /// <summary>The figure beside it counts with it.</summary>
    public void OnAttackContinue()
    {
        AttackContinueCount++;
        PairCharacter?.AttackContinueCount += 1;
    }

    public void SetChargeLevel(int level, bool max) => ChargeLevel = (level, max);

    public void SetAnimationSpeed(float speed) => Get<AnimatorController>()?.Speed = speed;

    /// <summary>The slot whose skill its action set belongs to.</summary>
    public bool GetCurrentActionSkillSlot(out SkillSlotType slot)
    {
        slot = SkillSlotType.Count;
        return ActionController is { CurrentActionSetSkillId: >= 0 and var id } && status.SearchGetSkillSlotBySkillId(id, out slot);
    }

    /// <summary>A special skill against one whom it has frightened enough costs nothing.</summary>
    public bool CheckFearSignSkillCostCut(SkillSlotType slot) => !IsCharacterAttribute(CharacterAttribute.SkillCharacter)
        && (slot == SkillSlotType.Count || GameConst.IsFearSignSkillCostCutSlot(slot))
        && FearStage is { IsFull: true } && TargetObject?.Status?.IsFearSignAppear() == true;

    // The rush mode

    /// <summary>It runs for this one.</summary>
    public bool KivakiMode =>
        Side == CharacterSide.Player && !SpecialSkillSceneCharacter && BattleManager.Instance is { kivakiModeManager.ModeActive: true };

    /// <summary>How much faster that makes it in what it does now.</summary>
    public float KivakiSpeedUpRate
    {
        get
        {
            float rate = FullKivakiSpeedUpRate();
            if (!status.IsKivakiAffectEnable(KivakiAffectType.TeamMemberSacrifice))
                return rate;
            int given = Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.KivakiSpeedUp, 100);
            return 1 + (rate - 1) * Math.Clamp(given, 0, 100) / 100;
        }
    }

    float FullKivakiSpeedUpRate()
    {
        if (ActionController is not { CurrentActionId: var set } controller)
            return GameConst.KivakiSpeedUpRateDefault;
        if (set == GameConst.BattleAttackActionName)
            return GameConst.KivakiSpeedUpRateNormalAttack;
        if (set == GameConst.BattleRunActionName)
            return GameConst.KivakiSpeedUpRateRun;
        if (set == GameConst.BattleStepActionName)
            return GameConst.KivakiSpeedUpRateStep;
        return controller.CurrentActionIsSkill ? GameConst.KivakiSpeedUpRateSkill : GameConst.KivakiSpeedUpRateDefault;
    }

    // Doing

    /// <summary>At once, past all wishes of others.</summary>
    public void ChangeActionSetDirect(HashString set, int entry, ActionSetPriority priority) =>
        ActionController?.ChangeActionSetDirect(set, entry, priority);

    /// <summary>A mind of its own leads it.</summary>
    public bool IsRunningAI => Mind is { IsValid: true };

    public void RunAI(bool run)
    {
        if (run)
            Mind?.Run();
        else
            Mind?.Stop();
    }
}
