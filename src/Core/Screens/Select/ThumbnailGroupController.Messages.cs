/*
 * Turns a message type into the text label that a thumbnail shows for it. The labels are built
 * once, when the type is initialised, and LabelOf only looks them up by the number of the type.
 */
namespace Qov;

public partial class ThumbnailGroupController
{
    /// <summary>What a thumbnail says across its picture.</summary>
    public enum MessageType
    {
        /// <summary>
        /// The numbers must run on from 0 without gaps, since they index the labels and are also
        /// written into them: a member put in between shifts those after it.
        /// </summary>
        None, Disengage, EquipmentMismatch, MindCapacityOver, LevelMax, Favorite, Equipped, Selected, Unselectable, LackOfMoney,
        BuildOverText, CharaTypeDuplicate, ImpossibleMindEquip, ImpossibleBuild, TeamMemberStatue, TeamMemberEquipped,
        ImpossibleDuplicateEquip, PvpTeamEqipped, ImpossibleEquip, PvpMindDuplicateEquip, MismatchMindSlotType, UpperLimitSomeEquip,
        AssistOnly, AssistMemberStatue, AssistMyselfEquipped, AssistOtherEquipped, EvolutionNothing, DtBattleTypeMissMatch,
        BattleTypeMissMatch, CharaTypeDuplicateMember, AssistOnlyMember, PvPDuplicateMember, LeaderNotExistMember, ImpossibleMember,
    }

    /// <summary>
    /// EquipmentMismatch (2) takes 006, so 3 to 6 move down by one: Equipped (6) gives 005, and
    /// Selected (7) is 007 again.
    /// </summary>
    static readonly string[] labels = [.. Enum.GetValues<MessageType>().Select(static type => type switch
    {
        MessageType.None => "",
        MessageType.EquipmentMismatch => "ThumbnailText_006",
        >= MessageType.MindCapacityOver and <= MessageType.Equipped => $"ThumbnailText_{(int)type - 1:000}",
        _ => $"ThumbnailText_{(int)type:000}",
    })];

    /// <summary>The label of its text; empty for none.</summary>
    public static string LabelOf(MessageType type) => (uint)type < labels.Length ? labels[(int)type] : "";
}
