/*
 * Creates the characters that skills call, either on the spot with Call or ahead of time with
 * Prepare. Both get their entry from EntryOf, which keeps one for each kind and skill slot in the
 * caller's Callable list, so prepared instances and later calls share it. Call writes HP, attack
 * and defence into that shared entry before each creation. MakeEntry, Describe and Skill fill in
 * the rest from the table row and the caller's status.
 */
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
        // A caller with no current skill counts as calling from Attack, which Skill turns into
        // level 1 unless the row asks for individual levels.
        var slot = caller.GetCurrentActionSkillSlot(out var found) ? found : SkillSlotType.Attack;
        var entry = EntryOf(caller, row, slot);
        // The entry outlives this call, so these three are overwritten each time, and before the
        // instance is made from it.
        entry.statueInfo.hp = SkillCreateCharacterTable.Share(status.GetHpMax(), row.hpRate);
        entry.statueInfo.atk = SkillCreateCharacterTable.Share(status.GetOffensePower(), row.atkRate);
        entry.statueInfo.def = SkillCreateCharacterTable.Share(status.GetDefensePower(), row.defRate);
        // The lambda is static and gets its values through the tuple, so a call needs no closure.
        var called = StatueObjectManager.Instance.CreateStatueInstance(entry, static (made, call) =>
        {
            var caller = call.caller;
            made.Object.SetParent(caller.Object.Parent);
            made.Object.Active = true;
            made.Position = caller.Position;
            made.Warp(caller.Position, caller.Position + Vector3.Transform(call.place, caller.Rotation));
            // The turn is applied first and the caller's rotation after it, so it is meant as the
            // caller sees it.
            made.Rotation = caller.Rotation * Space.Rotation(call.turn);
            made.SetupSkillCharacter(caller.Handle, call.row.type, call.slot, call.row.disappearFrameEventId, call.row.option);
            // Takes up one of the places that the check at the top of Call counts.
            caller.SkillCharacterHandles.Add(made.Handle);
            if (Qov.BattleManager.Instance.battleMode == Qov.BattleManager.BattleMode.Vorlan)
                made.SetVorlanEffect(VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo);
        }, (caller, row, slot, place, turn));
        return called is [var first, ..] ? first : null;
    }

    /// <summary>Whom somebody may call stands ready, as many as can be there: no frame has to make him.</summary>
    /// <returns>Those who were made for it.</returns>
    public static List<CharacterObject> Prepare(CharacterObject caller)
    {
        var made = new List<CharacterObject>();
        // Skips actions whose kind has no row, whose set leads to no skill id, or whose skill sits
        // in none of the caller's slots.
        foreach (var (set, call) in StatueActionResourceManager.Instance.GetOwnActions<DoCreateSkillCharacter>(caller.CharacterId))
            if (SkillCreateCharacterTable.GetParameter(call.type) is { } row && GameConst.ActionSetIdHashToSkillId(set, out int skill)
                && caller.Status?.SearchGetSkillSlotBySkillId(skill, out var slot) == true)
            {
                caller.Object.Parent?.Expect(GameConst.SkillCreateCharacterMax);
                // Ends only when the expected count reaches the limit, so it relies on Prepare to
                // raise that count. Two actions with the same kind and slot share an entry, and
                // the second finds the work done.
                for (var entry = EntryOf(caller, row, slot); StatueInstances.CountExpected(entry) < GameConst.SkillCreateCharacterMax;)
                    made.AddRange(StatueInstances.Prepare(entry));
            }
        return made;
    }

    /// <summary>Of one caller and skill always the same one; only his strength is that of the moment.</summary>
    static CharacterEntry EntryOf(CharacterObject caller, SkillCreateCharacterTable.SkillCreateCharacterParam row, SkillSlotType slot)
    {
        foreach (var (kind, by, known) in caller.Callable)
            if (kind == row.type && by == slot)
                return known;
        // Status must exist here: Call has checked it, and Prepare gets this far only after a
        // search in it succeeded.
        var entry = MakeEntry(caller, caller.Status!, row, slot);
        caller.Callable.Add((row.type, slot, entry));
        return entry;
    }

    /// <summary>
    /// Runs only when EntryOf knows no entry yet, so level, rarity and skills stay as they were
    /// then for as long as the entry is kept.
    /// </summary>
    static CharacterEntry MakeEntry(CharacterObject caller, BaseStatus status, SkillCreateCharacterTable.SkillCreateCharacterParam row,
        SkillSlotType slot)
    {
        var statue = Describe(row, status, slot);
        // A reflection takes its id, name and model from the caller instead of the row. A
        // classification value of 7 is written as 07.
        if (row.IsReflection)
        {
            statue.statueId = $"{caller.PersonalId}_{caller.ClassificationIdValue:00}";
            statue.name = GameConst.StatueNamePrefix + statue.statueId;
            statue.modelDataList = [caller.ModelId];
        }
        return new(statue, caller.Side)
        {
            aiId = row.aiId,
            mindList = [.. row.mindSkillParam.Select((id, i) => Mind(i == 0 ? SkillSlotType.MindSkill : SkillSlotType.MindSpecial, id))],
            statueCueSheetKey = StatueCueSheetKey.CreateSubStatueCueSheetKey(caller.statueCueSheetKey, statue.personalSituationId),
        };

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
        skillList = [.. row.skillParam.Select((id, i) => Skill(row, caller, slot, GameConst.GetSkillTypeFromSkillArray(i), id))],
    };

    /// <summary>As strong as the skill that called, or as the caller's own in the same place.</summary>
    static SkillInfo Skill(SkillCreateCharacterTable.SkillCreateCharacterParam row, BaseStatus caller, SkillSlotType calledBy,
        SkillSlotType own, string id)
    {
        bool isOwn = EnumUtil.CheckSkillCharaOption(row.option, SkillCharacterOption.IndivisualSkillLevel);
        var from = isOwn ? own : calledBy;
        // Called from Attack without the option, the level is 1; from another slot it is the
        // caller's level there. With the option, the caller's level in the skill's own slot
        // counts, even for Attack. Mind passes Attack, so its skills get level 1 unless the option
        // is set.
        return new SkillInfo { skillId = id, skillLevel = from == SkillSlotType.Attack && !isOwn ? 1 : caller.GetSkillLevel(from) };
    }
}
