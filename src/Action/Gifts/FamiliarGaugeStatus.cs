/*
 * Gathers points until the last step of the table is reached, then starts a high mode that Step
 * counts down. Add ignores points while that mode runs; when its time is up, the gauge falls to 0
 * and filling begins again. Burn announces both the start and the end.
 */
namespace Qov;

/// <summary>Fills a gauge with its blows; full, it burns for some seconds.</summary>
public sealed class FamiliarGaugeStatus(CharacterObject owner)
{
    static IReadOnlyList<CharacteristicSkillParameter.FamiliarGaugeStepParameter> Steps =>
        CharacteristicSkillParameter.Current?.familiarList ?? [];

    public int CurrentGauge { get; private set; }
    public float HighModeSecLeft { get; private set; }
    public bool HighMode => HighModeSecLeft > 0;

    public void Add(int points)
    {
        if (HighMode || Steps.Count == 0)
            return;
        int before = CurrentGauge;
        CurrentGauge = Math.Min(CurrentGauge + points, Steps[^1].gauge);
        var step = CharacteristicSkillParameter.GetFamiliarGaugeStepParameter(CurrentGauge);
        // Only a step that lies above the old gauge is news: with a step at 100, going from 90 to
        // 110 tells of it, from 110 to 120 doesn't.
        if (step is not null && step.gauge > before)
            ObjectMessage.SendMessage(ObjectMessage.Type.FamiliarGaugeStepIncreased, owner.Object, step);
        if (CurrentGauge < Steps[^1].gauge)
            return;
        var table = CharacteristicSkillParameter.Current!;
        Burn(table.highModeSec);
        var buff = HashString.Create(table.highModeBuff);
        owner.Affect.SetBuff(buff, 1, -1, owner.Handle, SkillSlotType.Count);
        owner.PairCharacter?.Affect.SetBuff(buff, 1, -1, owner.Handle, SkillSlotType.Count);
    }

    void Burn(float seconds)
    {
        HighModeSecLeft = seconds;
        ObjectMessage.SendMessage(ObjectMessage.Type.HighModeChanged, owner.Object);
    }

    internal void Step(float seconds)
    {
        if (!HighMode || (HighModeSecLeft -= seconds) > 0)
            return;
        // Emptied before Burn sends its message, so that whoever reads the gauge then finds 0.
        CurrentGauge = 0;
        Burn(0);
    }

    internal void Load(int gauge, float highModeSecLeft)
    {
        CurrentGauge = gauge;
        if (highModeSecLeft != HighModeSecLeft)
            Burn(highModeSecLeft);
    }
}
