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
        if (Character is not null)
            Send(Character);
        else if (Proxy is not null)
            Send(Proxy);
        Finish();
    }

    void Send(CharacterObject character)
    {
        if (sendTarget == SendTarget.Parent)
        {
            if (character.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
                Find(character.ParentCharacterHandle)?.ActionController?.ReceiveSkillCharacterMessage(message);
            return;
        }
        foreach (var handle in character.SkillCharacterHandles)
            if (Find(handle) is { } called && IsMeant(called.SkillCharacterType))
                called.ActionController?.ReceiveSkillCharacterMessage(message);
    }

    static CharacterObject? Find(ObjectHandle handle) => GameObjectManager.Instance.GetObject<CharacterObject>(handle);

    bool IsMeant(SkillCharacterType kind) => skillCharacterType == SkillCharacterType.None || skillCharacterType == kind;
}

/// <summary>Somebody who was called stays for so long.</summary>
public sealed partial class DoSetSkillCharacterAutoDisappear : InstantAction
{
    /// <summary>Seconds, if the skill that called is of the first level.</summary>
    [Authored] public float disappearTimeLeft = 0;

    /// <summary>If it is of the last; below 0 its level doesn't matter.</summary>
    [Authored] public float disappearTimeLeftLvMax = -1;

    protected override void Enter(CharacterObject character)
    {
        float seconds = disappearTimeLeft;
        if (disappearTimeLeftLvMax >= 0 && BattleUtility.GetSkillCharacterParent(character) is { Status: { } status } parent
            && parent.GetCurrentActionSkillSlot(out var slot))
            seconds = SecondsAt(status.GetSkillLevel(slot));
        character.StartSkillCharacterAutoDisappearCountDown(seconds);
    }

    float SecondsAt(int level)
    {
        float share = (level - GameConst.SkillLevelMin) / (float)(GameConst.SkillLevelMax - GameConst.SkillLevelMin);
        return float.Lerp(disappearTimeLeft, disappearTimeLeftLvMax, Math.Clamp(share, 0, 1));
    }
}
