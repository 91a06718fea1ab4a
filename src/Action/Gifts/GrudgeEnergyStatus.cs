namespace Qov;

/// <summary>Somebody whom a skill has called bears a grudge for each blow that his caller suffers, and grows stronger with it.</summary>
public sealed class GrudgeEnergyStatus(CharacterObject owner)
{
    int blows;

    public int Level { get; private set; }

    /// <summary>His caller is hurt.</summary>
    public void Suffer()
    {
        blows++;
        if (CharacteristicSkillParameter.Current?.grudgeList.ElementAtOrDefault(Level + 1) is not { } step || step.blows > blows)
            return;
        Level++;
        owner.Affect.TeamGift = owner.Affect.TeamGift with { Permille = step.powerPermille };
        ObjectMessage.SendMessage(ObjectMessage.Type.GrudgeEnergyChanged, owner.Object,
            new GrudgeEnergyMessageData(Level, step.timelineIdIn, step.timelineIdLoop, step.timelineIdOut));
    }
}
