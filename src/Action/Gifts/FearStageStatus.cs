namespace Qov;

/// <summary>Its blows frighten its target. Once fear is complete, a special skill costs nothing, and it begins anew.</summary>
public sealed class FearStageStatus(CharacterObject owner)
{
    static IReadOnlyList<CharacteristicSkillParameter.FearStageStep> Steps => CharacteristicSkillParameter.Current?.fearList ?? [];

    public int FearPoint { get; private set; }
    public int FearStage { get; private set; }

    /// <summary>How often fear was complete: each time it takes more.</summary>
    public int FearPointPatternIndex { get; private set; }

    public bool IsFull => Steps.Count > 0 && FearPoint >= Steps[^1].points;

    public void Add(int points) => SetFearPoint(FearPoint + points);

    public void SetFearPoint(int points)
    {
        if (Steps.Count == 0)
            return;
        bool wasFull = IsFull;
        FearPoint = Math.Clamp(points, 0, Steps[^1].points);
        int stage = 0;
        while (stage + 1 < Steps.Count && Steps[stage + 1].points <= FearPoint)
            stage++;
        if (stage != FearStage)
        {
            FearStage = stage;
            var step = Steps[stage];
            ObjectMessage.SendMessage(ObjectMessage.Type.FearStageChanged, owner.Object,
                new FearStageMessageData(stage, step.auraTimelineIdLoop, step.auraTimelineIdOut, step.enemyOneShotTimelineId));
        }
        bool isUnseen = IsFull && owner.TargetObject?.Status?.IsFearSignAppear() == false; // the one who wore the sign has fallen
        if (IsFull != wasFull || isUnseen)
            Show(IsFull);
    }

    /// <summary>The one whom it fights wears the sign.</summary>
    void Show(bool isFull)
    {
        if (!isFull)
            FearPointPatternIndex++;
        if (owner.TargetObject is not CharacterObject target)
            return;
        target.Status?.ShowFearSign(isFull);
        if (isFull)
            ObjectMessage.SendMessage(ObjectMessage.Type.ShowFearSign, target.Object);
    }

    internal void Load(int points, int pattern)
    {
        SetFearPoint(points);
        FearPointPatternIndex = pattern;
    }
}
