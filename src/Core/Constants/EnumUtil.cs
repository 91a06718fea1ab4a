/*
 * Answers questions about the game's enumerations and turns values of one into those of another,
 * by switch, by arithmetic on their numbers or by lookup. The lookups rest on two nested generic
 * classes, one keyed by name and one by number, which the runtime fills once for each enumeration;
 * the Parse methods go through the matching TryParse and turn a miss into 0. Nothing else here
 * keeps state. Range tests, shifts and casts depend on the numbers and order of the members, so
 * renumbering an enumeration changes their answers.
 */
using System.Globalization;

namespace Qov;

/// <summary>Tests of enumerations, and ways from one to another.</summary>
public static class EnumUtil
{
    /// <summary>
    /// One shared bit is enough: flags 6 with checkBits 3 share bit 2 and pass. With checkBits 0
    /// the answer is false.
    /// </summary>
    public static bool IsFlagOn(int flags, int checkBits) => (flags & checkBits) != 0;

    /// <summary>Icons stand as bits in a status, by their numbers.</summary>
    public static bool IsAbnormalStatus(int flags, AbnormalStatusIconType status) => (flags & (1 << (int)status)) != 0;

    /// <summary>
    /// An option of several bits passes as soon as one of them is set, and an option of 0 never
    /// does.
    /// </summary>
    public static bool CheckActionSetOption(int value, ActionSetOption option) => (value & (int)option) > 0;

    public static bool CheckSkillCharaOption(SkillCharacterOption target, SkillCharacterOption option) => (target & option) > 0;

    /// <summary>By the member's exact name: unlike with the platform's own parser, a number is no name.</summary>
    public static bool TryParse<T>(string? text, out T value) where T : struct, Enum
    {
        // Set before the test because a null text skips the lookup, and the out value must still
        // be assigned.
        value = default;
        return text is not null && Members<T>.ByName.TryGetValue(text, out value);
    }

    /// <summary>
    /// Being generic, it holds a separate dictionary for each T, so the reflection over the names
    /// is paid once and later calls only look up.
    /// </summary>
    static class Members<T> where T : struct, Enum
    {
        /// <summary>
        /// Keyed by name, so two names for the same value are both found. The default comparer
        /// tells upper from lower case.
        /// </summary>
        public static readonly Dictionary<string, T> ByName = Enum.GetNames<T>().ToDictionary(static name => name, Enum.Parse<T>);
    }

    /// <summary>
    /// Only numbers with a member of their own pass: in PairCharacterMessage 4 is found, but 5,
    /// which joins AttackFinish and AttackReady, is not.
    /// </summary>
    public static bool TryParse<T>(int number, out T value) where T : struct, Enum => Numbers<T>.Members.TryGetValue(number, out value);

    /// <summary>Unlike the platform's own question it takes no memory, whenever it is asked.</summary>
    public static bool IsMember<T>(int number) where T : struct, Enum => Numbers<T>.Members.ContainsKey(number);

    /// <summary>
    /// The counterpart of Members, shared by TryParse and IsMember for numbers.
    /// </summary>
    static class Numbers<T> where T : struct, Enum
    {
        /// <summary>
        /// Distinct is needed because a value with two names is listed twice, and ToDictionary
        /// throws on a repeated key. Values must fit an int, or the conversion throws while the
        /// table is built.
        /// </summary>
        public static readonly Dictionary<int, T> Members =
            Enum.GetValues<T>().Distinct().ToDictionary(static member => Convert.ToInt32(member, CultureInfo.InvariantCulture));
    }

    /// <summary>0 for what is no member.</summary>
    public static T Parse<T>(string? text) where T : struct, Enum => TryParse(text, out T value) ? value : default;

    /// <summary>
    /// The 0 for a miss looks the same as a real member numbered 0; call TryParse where the two
    /// must be told apart.
    /// </summary>
    public static T Parse<T>(int number) where T : struct, Enum => TryParse(number, out T value) ? value : default;

    /// <summary>
    /// Counts names, so a value with two names counts twice, unlike in the Numbers table.
    /// </summary>
    public static int GetEnumValuesCount<T>() where T : struct, Enum => Enum.GetNames<T>().Length;

    /// <summary>
    /// Roles count from 1 and array places from 0. A role of 0 gives -1, so rule it out before
    /// indexing.
    /// </summary>
    public static int TeamStatuePositionRoleToArrayIdx(TeamStatueRole role) => (int)role - 1;

    /// <summary>
    /// Undoes the method above, index 0 giving role 1, without checking that the role exists.
    /// </summary>
    public static TeamStatueRole ArrayIdxToTeamStatuePositionRole(int index) => (TeamStatueRole)(index + 1);

    /// <summary>
    /// A side that is neither of the two also gives Player.
    /// </summary>
    public static CharacterSide GetOtherCharacterSide(CharacterSide side) =>
        side == CharacterSide.Player ? CharacterSide.Enemy : CharacterSide.Player;

    public static CollisionLayer CharacterSideToCollisionLayer(CharacterSide side) => side switch
    {
        CharacterSide.Player => CollisionLayer.Player,
        CharacterSide.Enemy => CollisionLayer.Enemy,
        _ => CollisionLayer.Normal,
    };

    /// <summary>The layer of characters that others pass through.</summary>
    public static CollisionLayer CharacterSideToCharacterCollideThroughCollisionLayer(CharacterSide side) => side switch
    {
        CharacterSide.Player => CollisionLayer.PlayerThrough,
        CharacterSide.Enemy => CollisionLayer.EnemyThrough,
        _ => CollisionLayer.Normal,
    };

    /// <summary>
    /// Affinity gives at most one of its two bits, since it is a single value. The slot likewise
    /// gives Skill, SpSkill or, for slots such as Assist, neither.
    /// </summary>
    public static DamageAttribute GetDamageAttribute(bool critical, StatueTypeAffinity affinity, bool cannotKill,
        SkillSlotType skillSlot) =>
        (critical ? DamageAttribute.Critical : 0)
        | (affinity == StatueTypeAffinity.Win ? DamageAttribute.AffinityWin : 0)
        | (affinity == StatueTypeAffinity.Lose ? DamageAttribute.AffinityLose : 0)
        | (cannotKill ? DamageAttribute.CannotKill : 0)
        | (IsSkill(skillSlot) ? DamageAttribute.Skill : 0)
        | (IsSpecialSkill(skillSlot) ? DamageAttribute.SpSkill : 0);

    /// <summary>Throws the one who is hit off its feet.</summary>
    public static bool IsSlumpReaction(AttackReactionType reaction) =>
        reaction is >= AttackReactionType.DamageBlow and <= AttackReactionType.DamageParalysisDown;

    /// <summary>
    /// Both ends count, so DamageBlow, where the range of IsSlumpReaction begins, is big and slump
    /// at once.
    /// </summary>
    public static bool IsBigReaction(AttackReactionType reaction) =>
        reaction is >= AttackReactionType.DamageBig and <= AttackReactionType.DamageBlow;

    /// <summary>
    /// A skill lent by a mind counts like the statue's own; GetDamageAttribute and
    /// GetAffectSkillSlotAttrFlag both build on this.
    /// </summary>
    public static bool IsSkill(SkillSlotType slot) => slot is SkillSlotType.Skill1 or SkillSlotType.Skill2 or SkillSlotType.MindSkill;

    public static bool IsSpecialSkill(SkillSlotType slot) =>
        slot is SkillSlotType.Special1 or SkillSlotType.Special2 or SkillSlotType.MindSpecial;

    public static bool IsAssistSkill(SkillSlotType slot) => slot == SkillSlotType.Assist;

    /// <summary>The slot itself and the groups that it belongs to.</summary>
    public static AffectSkillSlotAttribute GetAffectSkillSlotAttrFlag(SkillSlotType slot)
    {
        // Must come before the shift: C# uses only the low five bits of a shift count, so slot -1
        // would set bit 31 instead of none.
        if (slot is < SkillSlotType.Attack or > SkillSlotType.MindSpecial)
            return AffectSkillSlotAttribute.None;
        // The slot's number is the place of its bit: slot 2 gives 1 << 2, that is 4. The
        // enumeration of attributes must keep its bits in the order of the slots. AllAttack goes
        // to every slot that gets this far.
        return (AffectSkillSlotAttribute)(1 << (int)slot) | AffectSkillSlotAttribute.AllAttack
            | (IsSkill(slot) ? AffectSkillSlotAttribute.AllSkill : 0)
            | (IsSpecialSkill(slot) ? AffectSkillSlotAttribute.AllSpSkill : 0);
    }

    /// <summary>
    /// The result joins several bits, so test it with IsKivakiAffectEnable rather than by equality;
    /// Brave, for one, has four.
    /// </summary>
    public static KivakiAffectType GetKivakiAffectType(StatueType type) => type switch
    {
        StatueType.Brave =>
            KivakiAffectType.NoramlActionAndRunSpeedUp | KivakiAffectType.SkillActionSpeedUp
            | KivakiAffectType.ReceiveDamageDown | KivakiAffectType.ArmorPlus,
        StatueType.Intelli => KivakiAffectType.SkillStatusChange | KivakiAffectType.SpSkillStatusChange,
        StatueType.Tenacity => KivakiAffectType.NoramlActionAndRunSpeedUp | KivakiAffectType.DealDamageUp,
        StatueType.Unity => KivakiAffectType.TeamMemberUnite,
        StatueType.Maverick =>
            KivakiAffectType.NoramlActionAndRunSpeedUp | KivakiAffectType.SkillActionSpeedUp | KivakiAffectType.TeamMemberSacrifice,
        _ => KivakiAffectType.None,
    };

    /// <summary>
    /// True if the type has at least one of the affects asked for, not necessarily all; None gives
    /// false.
    /// </summary>
    public static bool IsKivakiAffectEnable(StatueType type, KivakiAffectType affects) => (GetKivakiAffectType(type) & affects) != 0;

    /// <summary>Works again and again as long as it lasts.</summary>
    public static bool IsIntervalBaseAffect(BaseAffectType type) =>
        type is >= BaseAffectType.BASE_REGEN_RATE and <= BaseAffectType.BASE_SLIP_FIX or BaseAffectType.BASE_SLIP_ATK;

    /// <summary>0 for a message, or several at once, that the turn-based battle doesn't know.</summary>
    public static DTBattleCoopActionEvent ActionBattlePairCharaMsgToDTBattleCoopActionEvent(PairCharacterMessage message) =>
        Parse<DTBattleCoopActionEvent>((int)message);

    /// <summary>
    /// Works because both enumerations give 1, 2 and 4 to the same names. CommonMessageA, 8, has no
    /// partner and gives 0, as does AttackFinish with AttackReady, 5.
    /// </summary>
    public static DTBattleSkillCharacterActionEvent ActionBattleSkillCharaMsgToDTBattleSkillCharaMsg(SkillCharacterMessage message) =>
        Parse<DTBattleSkillCharacterActionEvent>((int)message);

    public static bool IsMindSourceType(AffectSourceType source) =>
        source is AffectSourceType.Mind or AffectSourceType.MindTokko or AffectSourceType.MindPvP;

    /// <summary>Extra quests lie with the story; what is in no range counts as an event.</summary>
    public static VorlanCategoryOutlineType GetVorlanCategoryOutlineType(int category)
    {
        if (VorlanCategory.IsStory(category) || VorlanCategory.IsExtra(category))
            return VorlanCategoryOutlineType.STORY;
        return VorlanCategory.IsDaily(category) ? VorlanCategoryOutlineType.DAILY : VorlanCategoryOutlineType.EVENT;
    }

    /// <summary>
    /// Finer than GetVorlanCategoryOutlineType: extra quests get a banner of their own instead of
    /// the story's.
    /// </summary>
    public static VorlanBannerShowType GetVorlanBannerShowTypeFromVorlanCategory(int category)
    {
        // Category 0 stands for no banner and is taken out first, since whatever matches no range
        // ends as Event.
        if (category == 0)
            return VorlanBannerShowType.None;
        if (VorlanCategory.IsStory(category))
            return VorlanBannerShowType.Story;
        if (VorlanCategory.IsDaily(category))
            return VorlanBannerShowType.Daily;
        return VorlanCategory.IsExtra(category) ? VorlanBannerShowType.Extra : VorlanBannerShowType.Event;
    }

    public static string GetSallyModeTextLabel(RaidBattleSallyMode mode) => mode switch
    {
        RaidBattleSallyMode.NormalSally => "RAID_TEXT_52_001",
        RaidBattleSallyMode.FullSally => "RAID_TEXT_52_002",
        _ => "",
    };
}
