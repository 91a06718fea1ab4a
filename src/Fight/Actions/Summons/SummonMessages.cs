namespace Qov;

/// <summary>Tells those whom its skills have called something, or the one who has called it, once all have acted in this frame.</summary>
public sealed partial class DoSendSkillCharacterMessage : GameAction
{
    public enum SendTarget { Parent, Child }

    [Authored] public SkillCharacterMessage message;

    /// <summary>None: to all of them.</summary>
    [Authored] public SkillCharacterType skillCharacterType = SkillCharacterType.None;
    [Authored] public SendTarget sendTarget = SendTarget.Parent;

    protected override void OnLateUpdate()
    {
        Act();
        Finish();
    }

    public bool IsMeant(SkillCharacterType kind) => skillCharacterType == SkillCharacterType.None || skillCharacterType == kind;
}
