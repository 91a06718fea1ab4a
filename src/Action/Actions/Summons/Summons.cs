using System.Numerics;

namespace Qov;

/// <summary>Makes those whom skills call: what they are worth comes from who calls them.</summary>
static class Summons
{
    /// <param name="place">As the caller sees it.</param>
    /// <returns>Null if as many as can be are there, or if nobody is known by this kind.</returns>
    public static CharacterObject? Call(CharacterObject caller, SkillCharacterType kind, Vector3 place, Vector3 turn)
    {
        if (caller.SkillCharacterHandles.Count >= GameConst.SkillCreateCharacterMax || caller.Status is not { } status
            || SkillCreateCharacterTable.GetParameter(kind) is not { } row)
            return null;
        var slot = caller.GetCurrentActionSkillSlot(out var found) ? found : SkillSlotType.Attack;
        var statue = Describe(row, status, slot);
        if (row.IsReflection)
        {
            statue.statueId = $"{caller.PersonalId}_{caller.ClassificationIdValue:00}";
            statue.name = GameConst.StatueNamePrefix + statue.statueId;
            statue.modelDataList = [caller.ModelId];
        }
        var entry = new CharacterEntry(statue, caller.Side)
        {
            aiId = row.aiId,
            mindList = [.. row.mindSkillParam.Select((id, i) => Mind(i == 0 ? SkillSlotType.MindSkill : SkillSlotType.MindSpecial, id))],
            statueCueSheetKey = StatueCueSheetKey.CreateSubStatueCueSheetKey(caller.statueCueSheetKey, statue.personalSituationId),
        };
        var called = StatueObjectManager.Instance.CreateStatueInstance(entry, made =>
        {
            made.Object.SetParent(caller.Object.Parent);
            made.Object.Active = true;
            made.Position = caller.Position;
            made.Warp(caller.Position, caller.Position + Vector3.Transform(place, caller.Rotation));
            made.Rotation = caller.Rotation * Space.Rotation(turn);
            made.SetupSkillCharacter(caller.Handle, kind, slot, row.disappearFrameEventId, row.option);
            caller.SkillCharacterHandles.Add(made.Handle);
            if (Qov.BattleManager.Instance.battleMode == Qov.BattleManager.BattleMode.Vorlan)
                made.SetVorlanEffect(VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo);
        });
        return called is [var first, ..] ? first : null;

        // What minds teach is of the first level.
        EquipMindInfo Mind(SkillSlotType own, string id) => new() { skillInfo = Skill(row, status, SkillSlotType.Attack, own, id) };
    }

    static BaseStatueInfo Describe(SkillCreateCharacterTable.SkillCreateCharacterParam row, BaseStatus caller, SkillSlotType slot) => new()
    {
        statueId = row.statueId,
        modelDataList = [row.modelId],
        name = GameConst.StatueNamePrefix + row.statueId,
        rare = (int)caller.GetRarity(),
        appearedPart = caller.GetAppearedPart(),
        charaTypeId = caller.GetCharacterTypeId(),
        statueType = caller.GetStatueType(),
        level = caller.GetLevel(),
        maxLevel = caller.GetMaxLevel(),
        hp = SkillCreateCharacterTable.Share(caller.GetHpMax(), row.hpRate),
        atk = SkillCreateCharacterTable.Share(caller.GetOffensePower(), row.atkRate),
        def = SkillCreateCharacterTable.Share(caller.GetDefensePower(), row.defRate),
        skillList = [.. row.skillParam.Select((id, i) => Skill(row, caller, slot, GameConst.GetSkillTypeFromSkillArray(i), id))],
    };

    /// <summary>As strong as the skill that called, or as the caller's own in the same place.</summary>
    static SkillInfo Skill(SkillCreateCharacterTable.SkillCreateCharacterParam row, BaseStatus caller, SkillSlotType calledBy,
        SkillSlotType own, string id)
    {
        bool isOwn = EnumUtil.CheckSkillCharaOption(row.option, SkillCharacterOption.IndivisualSkillLevel);
        var from = isOwn ? own : calledBy;
        return new SkillInfo { skillId = id, skillLevel = from == SkillSlotType.Attack && !isOwn ? 1 : caller.GetSkillLevel(from) };
    }
}
