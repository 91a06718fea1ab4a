namespace Qov;

// As it was once.
public sealed partial class CharacterStatus
{
    /// <summary>As good as new. The figure beside it only loses what weighs on it.</summary>
    public void Recover(BattleBackToSaveTimeType type)
    {
        Affect.RemoveAllBuffs();
        Affect.Recover();
        if (!character.IsMainCharacter)
            return;
        life.Refill();
        foreach (var entry in skill)
            entry.Refill(keepsUses: type == BattleBackToSaveTimeType.Calmivor);
    }

    public CharacterStatusResumeData CreateResumeData() => new()
    {
        hp = GetHp(),
        skill = [.. skill.Select(static entry => new SkillResumeData { coolTime = entry.CoolTime, usableCount = entry.usableCount.left })],
        abnormal = Affect.CreateBuffData(),
        affectList = Affect.CreateUseData(),
        uniteBonus = Affect.TeamGift.Permille,
    };

    /// <param name="type">Who turns time back himself doesn't get back what that has cost.</param>
    public void Resume(CharacterStatusResumeData data, BattleBackToSaveTimeType type)
    {
        Affect.Resume(data);
        Affect.TeamGift = new() { Permille = data.uniteBonus };
        life.Begin(HpMaxInBattle);
        life.SetHp(data.hp);
        life.KnockOut(); // who had fallen has long left the fight
        foreach (var (entry, stored) in skill.Zip(data.skill))
            entry.Restore(stored.coolTime, type == BattleBackToSaveTimeType.Calmivor
                ? Math.Min(stored.usableCount, entry.usableCount.left) : stored.usableCount);
    }
}
