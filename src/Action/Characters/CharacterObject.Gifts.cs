/*
 * Holds what only certain statues bring into battle: an expert stage, a familiar gauge or a fear
 * stage. SetupGift makes at most one of them and leaves the others null, which is why they are
 * reached with null checks throughout. Blows that land fill the gauge and the fear, StepGifts lets
 * time pass, and SaveGift and LoadGift carry the state through a resume.
 */
namespace Qov;

// What only some statues have. Everybody who asks is prepared for none.
public partial class CharacterObject
{
    ExpertStageStatus? expertStage;
    FamiliarGaugeStatus? familiarGauge;
    FearStageStatus? fearStage;

    /// <summary>Of a figure beside another: what that one has.</summary>
    public ExpertStageStatus? ExpertStage => Main.expertStage;
    public FamiliarGaugeStatus? FamiliarGauge => Main.familiarGauge;

    /// <summary>Who was called frightens for his caller.</summary>
    public FearStageStatus? FearStage => (BattleUtility.GetSkillCharacterParent(this) ?? this).Main.fearStage;

    /// <summary>Anybody can be made magnetic.</summary>
    public MagneticForceStatus MagneticForce { get; }

    public RandomTargetWarp RandomTargetWarp { get; }

    /// <summary>It has learned enough to answer while another stops time.</summary>
    public bool CharacteristicCounterEnable => ExpertStage is { ExpertCounterEnable: true }
        && BattleManager.Instance.timeStopManager.ReversableTimeStopExist;

    void SetupGift()
    {
        // A figure beside another gets none of its own; the properties above reach the main
        // character's instead. Without an owner entry the gift is null and matches nothing.
        var gift = IsMainCharacter ? CharacteristicSkillParameter.GetOwner(PersonalIdValue)?.gift : null;
        expertStage = gift == CharacteristicGift.Expert ? new(this) : null;
        familiarGauge = gift == CharacteristicGift.Familiar ? new(this) : null;
        fearStage = gift == CharacteristicGift.Fear ? new(this) : null;
    }

    /// <summary>A volume frightens once.</summary>
    void GainFrom(in AttackDealtMessageData dealt)
    {
        var volume = dealt.attackCollision;
        var blow = volume.AttackData;
        if (blow.CheckOption(AttackData.Option.GetFamiliarPoint))
            FamiliarGauge?.Add(1);
        // The mark is set only when the current target is hit, so others struck earlier don't use
        // it up. If a volume with both options hits three and the target is the second, the
        // familiar gauge gets 3 points, but fear is added once, at the second hit.
        if (!blow.CheckOption(AttackData.Option.GetFearPoint) || volume.FearPointGainYet || dealt.attackReceivedObject != TargetObject)
            return;
        volume.FearPointGainYet = true;
        FearStage?.Add(blow.fearPoint);
    }

    void Magnetize(int levels)
    {
        if (levels > 0)
            MagneticForce.Raise(levels);
    }

    void SaveGift(CharacterStatusResumeData data)
    {
        // A gift that it lacks is saved as zero or as an empty list, and LoadGift passes over it.
        data.familiarGauge = familiarGauge?.CurrentGauge ?? 0;
        data.familiarGaugeHighModeSecLeft = familiarGauge?.HighModeSecLeft ?? 0;
        data.fearPoint = fearStage?.FearPoint ?? 0;
        data.fearPointPatternIndex = fearStage?.FearPointPatternIndex ?? 0;
        data.expertMemorizedSkillIdList = expertStage?.Save() ?? [];
    }

    void LoadGift(CharacterStatusResumeData data)
    {
        familiarGauge?.Load(data.familiarGauge, data.familiarGaugeHighModeSecLeft);
        fearStage?.Load(data.fearPoint, data.fearPointPatternIndex);
        expertStage?.Load(data.expertMemorizedSkillIdList);
    }

    internal void StepGifts(float seconds)
    {
        familiarGauge?.Step(seconds);
        MagneticForce.Step(seconds);
    }
}
