/*
 * Holds what a mind's thumbnail shows: plain flags, and texts of which at most one appears. Each
 * text property reads or sets one bit in the base's messages, and Message walks Order to the first
 * type whose bit is set. Several reasons can therefore be set at once, and their place in the
 * order settles which is told.
 */
using static Qov.ThumbnailGroupController;
using static Qov.ThumbnailGroupController.MessageType;

namespace Qov;

/// <summary>The marks of a mind that can be picked.</summary>
public class ThumbnailAppendMindSelect : ThumbnailAppendUnit
{
    /// <summary>
    /// Position decides which text wins: with Equipped and LevelMax both set, Equipped appears, and
    /// LevelMax only once Equipped is cleared. A type missing here could be set but would not be
    /// shown.
    /// </summary>
    static readonly MessageType[] order =
    [
        Selected, Unselectable, Equipped, TeamMemberEquipped, PvpMindDuplicateEquip, Favorite, BuildOverText, ImpossibleBuild, LevelMax,
        LackOfMoney, MismatchMindSlotType, ImpossibleEquip, ImpossibleMindEquip, EquipmentMismatch, ImpossibleDuplicateEquip,
        UpperLimitSomeEquip, MindCapacityOver,
    ];

    protected override ReadOnlySpan<MessageType> Order => order;

    /// <summary>It gives more than usual now; it gives something against other players; it has a nature.</summary>
    public bool isBonus, isPvpAbility, isCharacteristic;

    /// <summary>The number is to be seen; nothing is to be said.</summary>
    public bool isLevelStatus, isNotUseMessageText;

    /// <summary>
    /// Setting it leaves the bits of the other texts alone. The enum value is the shift within 64
    /// bits, so it must stay below 64, or two types would share a bit.
    /// </summary>
    public bool isSelectedText { get => Says(Selected); set => Say(Selected, value); }
    public bool isUnSelectableText { get => Says(Unselectable); set => Say(Unselectable, value); }
    public bool isEquippedText { get => Says(Equipped); set => Say(Equipped, value); }
    public bool isOtherEquipment { get => Says(TeamMemberEquipped); set => Say(TeamMemberEquipped, value); }
    public bool isPvpMindDuplicateEquip { get => Says(PvpMindDuplicateEquip); set => Say(PvpMindDuplicateEquip, value); }
    /// <summary>
    /// Governs the text only; the icon follows isFavorite, which is set separately.
    /// </summary>
    public bool isFavoriteText { get => Says(Favorite); set => Say(Favorite, value); }
    public bool isBuildOverText { get => Says(BuildOverText); set => Say(BuildOverText, value); }
    public bool isImpossibleBuildText { get => Says(ImpossibleBuild); set => Say(ImpossibleBuild, value); }
    public bool isMaxLevel { get => Says(LevelMax); set => Say(LevelMax, value); }
    public bool isLackOfMoney { get => Says(LackOfMoney); set => Say(LackOfMoney, value); }
    public bool isMismatchSlotType { get => Says(MismatchMindSlotType); set => Say(MismatchMindSlotType, value); }
    public bool isImpossibleEquipment { get => Says(ImpossibleEquip); set => Say(ImpossibleEquip, value); }
    public bool isImpossibleMindEquip { get => Says(ImpossibleMindEquip); set => Say(ImpossibleMindEquip, value); }
    public bool isEquipmentMismatch { get => Says(EquipmentMismatch); set => Say(EquipmentMismatch, value); }
    public bool isImpossibleDuplicateText { get => Says(ImpossibleDuplicateEquip); set => Say(ImpossibleDuplicateEquip, value); }
    public bool isUpperLimitSomeEquip { get => Says(UpperLimitSomeEquip); set => Say(UpperLimitSomeEquip, value); }
    public bool isCapacityOver { get => Says(MindCapacityOver); set => Say(MindCapacityOver, value); }

    /// <summary>
    /// The base clears the bits behind the text properties, so only plain flags are cleared here. A
    /// new plain flag has to join them, or it would outlive the reset.
    /// </summary>
    public override void Reset()
    {
        base.Reset();
        isBonus = isPvpAbility = isCharacteristic = isLevelStatus = isNotUseMessageText = false;
    }
}
