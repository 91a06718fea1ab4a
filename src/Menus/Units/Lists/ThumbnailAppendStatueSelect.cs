/*
 * Gives statues their own set of thumbnail texts, each a bit in the base's messages, and the order
 * in which Message looks through them; with no fields of its own per thumbnail, it gets by with
 * the base's Reset.
 */
using static Qov.ThumbnailGroupController;
using static Qov.ThumbnailGroupController.MessageType;

namespace Qov;

/// <summary>The marks of a statue that can be picked.</summary>
public class ThumbnailAppendStatueSelect : ThumbnailAppendUnit
{
    /// <summary>
    /// The first type that is set wins: a statue marked both AssistOnly and EvolutionNothing shows
    /// AssistOnly. A new text needs a place here as well as a property, or Message would pass over
    /// it.
    /// </summary>
    static readonly MessageType[] order =
    [
        Selected, TeamMemberStatue, AssistMemberStatue, CharaTypeDuplicate, AssistOnly, PvpTeamEqipped, BattleTypeMissMatch,
        DtBattleTypeMissMatch, AssistMyselfEquipped, AssistOtherEquipped, EvolutionNothing,
    ];

    protected override ReadOnlySpan<MessageType> Order => order;

    /// <summary>
    /// Shares the Selected bit, so it outranks the other texts.
    /// </summary>
    public bool isMyself { get => Says(Selected); set => Say(Selected, value); }
    public bool isMyTeamMemberText { get => Says(TeamMemberStatue); set => Say(TeamMemberStatue, value); }
    public bool isAssistMemberText { get => Says(AssistMemberStatue); set => Say(AssistMemberStatue, value); }
    public bool isCharaTypeDuplicateText { get => Says(CharaTypeDuplicate); set => Say(CharaTypeDuplicate, value); }
    public bool isAssistOnlyText { get => Says(AssistOnly); set => Say(AssistOnly, value); }
    public bool isPvpTeamEqipped { get => Says(PvpTeamEqipped); set => Say(PvpTeamEqipped, value); }
    public bool isBattleTypeMissMatch { get => Says(BattleTypeMissMatch); set => Say(BattleTypeMissMatch, value); }
    public bool isDtBattleTypeMissMatch { get => Says(DtBattleTypeMissMatch); set => Say(DtBattleTypeMissMatch, value); }
    public bool isAssistMyselfEquipment { get => Says(AssistMyselfEquipped); set => Say(AssistMyselfEquipped, value); }
    public bool isAssistOtherEquipment { get => Says(AssistOtherEquipped); set => Say(AssistOtherEquipped, value); }
    public bool isEvolutionNothing { get => Says(EvolutionNothing); set => Say(EvolutionNothing, value); }
}
