/*
 * Draws one place of a team: a valid statue shows its picture, level and convergence, anything
 * else the empty icon.
 */
namespace Qov;

/// <summary>A place in the team.</summary>
[Authored]
public partial class TeamUIInfo
{
    public SceneObject rootObject, icon, emptyIcon;
    public BaseTextBox level, convergence;

    public void Show(StatueInfo? statue)
    {
        bool isFilled = statue is { IsValid: true };
        icon.Active = level.Object.Active = isFilled;
        emptyIcon.Active = !isFilled;
        // A convergence of 0 is hidden, so the "+0" written below is never seen.
        convergence.Object.Active = isFilled && statue!.convergence != 0;
        if (!isFilled)
            return;
        string picture = ResourceConst.GetStatueThumnailAssetName(statue!.statueId);
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, icon, picture);
        level.SetIntegerText(statue.level);
        convergence.SetText($"+{statue.convergence}");
    }
}
