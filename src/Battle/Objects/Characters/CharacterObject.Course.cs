namespace Qov;

// What the course of the battle does to it.
public partial class CharacterObject
{
    /// <summary>What is special about an area or a quest; it takes the place of the last one.</summary>
    public void SetVorlanEffect(AbilityInfo? ability) { }

    /// <summary>The player has paid for another try.</summary>
    public void NotifyContinue(bool force, BattleBackToSaveTimeType type, JudgeReason reason) { }

    /// <summary>Time was turned back, for these more than for all others.</summary>
    public void OnBattleTimeBack(BattleBackToSaveTimeType type, IReadOnlyList<ObjectHandle> targets) { }

    /// <summary>Those whom its skills have called go.</summary>
    public void DisposeSkillCreateCharacter() { }

    /// <summary>The shot of its fall.</summary>
    public int GetEndExcelCameraId(bool longCamera) =>
        longCamera ? GameConst.BattleBossEndExcellCameraId : GameConst.BattleBossEndExcellCameraId2;

    /// <summary>Everything is full again.</summary>
    public void Recover() => status.RecoverHp(status.GetHpMax());

    public CharacterStatusResumeData CreateResumeData() => new() { hp = status.GetHp() };

    public void ResumeCharacterStatus(CharacterStatusResumeData data, BattleBackToSaveTimeType type) => status.SetHp(data.hp);
}
