using System.Numerics;
using Qov.dtbattle;

namespace Qov;

/// <summary>A number that jumps out of somebody who was hit or healed. Further hits add to it while it stands there.</summary>
public partial class DamageUIController : Component
{
    [Authored(Plays = "In>Open>End Hit>Open>End")] Animator animator;
    [Authored] BaseTextBox numberText, captionText;

    [Authored] Color damageColor = Color.White, healColor = Color.White, criticalColor = Color.White;

    /// <summary>On somebody who bears such blows badly, or well; on one of the player's own.</summary>
    [Authored] Color weakColor = Color.White, strongColor = Color.White, ownColor = Color.White;

    public ObjectHandle Target { get; private set; }

    /// <summary>Above how many others on the same one it stands.</summary>
    public int Row { get; set; }

    /// <summary>It shows nothing, or has faded away.</summary>
    public bool IsFree => !Target.Valid || animator.Is("End");

    /// <param name="place">In the number's parent.</param>
    /// <param name="isOwn">It hurts the player: that must not look like his own success.</param>
    public void ShowDamage(ObjectHandle target, long sum, DTDamageAttribute attribute, Vector2 place, bool isOwn = false)
    {
        bool isHeal = sum < 0 || (attribute & DTDamageAttribute.Recover) != 0;
        bool isCritical = !isHeal && (attribute & DTDamageAttribute.Critical) != 0;
        Show(target, place, Caption(sum, attribute));
        numberText.Object.Active = sum != 0;
        numberText.SetLongText(Math.Abs(sum));
        var color = isCritical ? criticalColor : damageColor;
        if (isOwn)
            color = ownColor;
        if (isHeal)
            color = healColor;
        numberText.SetTextColor(color.R, color.G, color.B, 1);
        Object.LocalScale = new Vector3(isCritical ? 1.25f : 1);
    }

    /// <param name="damage">Below 0 it heals.</param>
    public void ShowDamage(ObjectHandle target, long damage, DamageAttribute attribute, Vector2 place, bool isOwn)
    {
        bool isWeak = (attribute & DamageAttribute.AffinityWin) != 0, resists = (attribute & DamageAttribute.AffinityLose) != 0;
        ShowDamage(target, damage, (attribute & DamageAttribute.Critical) != 0 ? DTDamageAttribute.Critical : default, place, isOwn);
        if (damage < 0 || isOwn || !(isWeak || resists))
            return;
        var color = isWeak ? weakColor : strongColor;
        numberText.SetTextColor(color.R, color.G, color.B, 1);
        Object.LocalScale *= isWeak ? 1.1f : 0.85f;
    }

    /// <summary>The label of what is told beside the number, or in its place.</summary>
    static string Caption(long sum, DTDamageAttribute attribute)
    {
        if (sum == 0)
            return (attribute & DTDamageAttribute.Miss) != 0 ? "Battle_Miss" : "Battle_Blocked";
        if ((attribute & DTDamageAttribute.Critical) != 0)
            return "Battle_Critical";
        return (attribute & DTDamageAttribute.Counter) != 0 ? "Battle_Counter" : "";
    }

    /// <summary>Words without a number.</summary>
    public void ShowWords(ObjectHandle target, string label, Vector2 place)
    {
        Show(target, place, label);
        numberText.Object.Active = false;
        Object.LocalScale = Vector3.One;
    }

    void Show(ObjectHandle target, Vector2 place, string captionLabel)
    {
        animator.SetTrigger(target == Target && !IsFree ? "Hit" : "In");
        Target = target;
        captionText.Object.Active = captionLabel.Length > 0;
        captionText.SetTextLabel(captionLabel);
        Object.NeedArea().Offset = place;
    }
}
