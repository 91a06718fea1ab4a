namespace Qov;

/// <summary>The clip has ended.</summary>
public sealed partial class FsmEventAnimationEnd() : Condition("AnimationEnd")
{
    protected override bool Holds => IsClipOver;
}

/// <summary>The clip has played for so long; at 0 the event comes at once.</summary>
public sealed partial class FsmEventAnimationPlayedSec() : Condition("AnimationSec")
{
    [Authored] public float playedSec = 0;

    protected override bool Holds => PlayedSec >= playedSec;
}

/// <summary>The clip will end so soon.</summary>
public sealed partial class FsmEventAnimationPlaySecLeft() : Condition("AnimationSecLeft")
{
    public enum CheckType
    {
        Default,

        /// <summary>Just in time for the wipe that ends a special skill's scene.</summary>
        SpSkillCutScene,
    }

    [Authored] public CheckType checkType = CheckType.Default;
    [Authored] public float secLeft = 0;

    protected override bool Holds => Animator?.Current is { } clip
        && clip.length - clip.playedSec <= (checkType == CheckType.SpSkillCutScene ? GameConst.SpSkillCutSceneWipMarginSec : secLeft);
}

/// <summary>So many rounds of a clip that loops are over.</summary>
public sealed partial class FsmEventAnimationLoopCount() : Comparison("AnimationLoopCount")
{
    [Authored] public int loopCount;

    protected override float? Value => Animator?.Current?.playCount;
    protected override float Wanted => loopCount;
}

/// <summary>This clip plays, whoever's it is.</summary>
public sealed partial class FsmEventCurrentAnimationName() : Condition("AnimationName")
{
    [Authored, Names("clip")] public string animationName = "";

    protected override bool Holds =>
        Animator?.Current is { clipName: { Length: > 0 } name } && name.EndsWith(animationName, StringComparison.Ordinal);
}

/// <summary>One of several clips for a hit, and never the same twice in a row.</summary>
public sealed partial class FsmEventRandomDamageAnimation : FsmEventFireAction
{
    static int last;

    [Authored(Event = true)] public string[] eventNames = ["Anime00", "Anime01", "Anime02"];

    public override void CheckEventFire()
    {
        if (eventNames.Length == 0)
            return;
        last = (last + Random.Shared.Range(1, 2)) % eventNames.Length;
        FireEvent(eventNames[last]);
    }
}
