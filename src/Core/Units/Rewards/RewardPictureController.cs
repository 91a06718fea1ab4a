using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>A picture of something that the player gets. As long as it is there, his header doesn't count it.</summary>
public partial class RewardPictureController : Component
{
    const float Seconds = 0.42f, Arch = 90, Small = 0.35f;

    [Authored(Plays = "In>Open Fly")] Animator animator;
    [Authored] ItemIconController itemIcon;

    /// <summary>A statue is shown from head to foot.</summary>
    [Authored] SceneObject? statueImage;

    [Authored] BaseTextBox nameText;

    RewardItemSet? expected;

    public RewardItemSet Reward { get; private set; } = new();

    protected override void OnDestroyed() => Arrive();

    public void Setup(RewardItemSet reward)
    {
        Reward = expected = reward;
        if (reward.Purse is { } purse)
            PurseNumber.Expect(purse, reward.count);
        nameText.SetTextLabel(reward.name);
        bool isStatue = statueImage is not null && reward.dataType == ServerDataType.Statue;
        itemIcon.Object.Active = !isStatue;
        statueImage?.Active = isStatue;
        if (isStatue)
            Thumbnails.ShowWholeStatue(statueImage!, reward.dataId);
        else
            itemIcon.SetThumnail(reward.dataType, reward.dataId, reward.count);
        itemIcon.SetNumText(reward.count > 1 ? reward.count : 0);
    }

    public void Appear() => animator.Play("In");

    /// <summary>Flies in an arch to where it belongs, and is gone.</summary>
    /// <param name="fromBelow">It must not cross what stands beside its goal.</param>
    public IEnumerator Fly(SceneObject goal, bool fromBelow)
    {
        float arch = fromBelow ? -Arch : Arch;
        animator.Play("Fly");
        Vector3 from = Object.Position, to = goal.Position;
        var scale = Object.LocalScale;
        for (float time = 0; time < Seconds; time += Clock.RealDelta)
        {
            float share = time / Seconds, way = share * share * (3 - 2 * share);
            Object.Position = Vector3.Lerp(from, to, way) + new Vector3(0, arch * MathF.Sin(MathF.PI * way), 0);
            Object.LocalScale = scale * float.Lerp(1, Small, way);
            yield return null;
        }
        Arrive();
        Object.Destroy();
    }

    void Arrive()
    {
        if (expected?.Purse is { } purse)
            PurseNumber.Expect(purse, -expected.count);
        expected = null;
    }
}
