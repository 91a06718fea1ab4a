/*
 * Fills one row of the supporter list for the select screen, which calls UpdateUI for each row it
 * loads. UpdateUI sets all the fields each time, so nothing of a player shown before stays in the
 * row. ShowStatue is static because the screen draws the chosen supporter with it too.
 */
namespace Qov;

/// <summary>Another player whose statue would come along.</summary>
public partial class VorlanSupportSelectGroupController : Component
{
    [Authored] SceneObject thumnail, selected;
    [Authored] BaseTextBox nameBox, levelBox, skillNameBox, mindValueBox, lastLoginBox, convergenceText;
    [Authored] SceneObject followerIcon, followIcon;

    /// <summary>What the player gets for taking him along; hidden when that is nothing.</summary>
    [Authored] SceneObject friendPoints;

    public void UpdateUI(SupportUserInfo user, BattleType battle, bool isChosen)
    {
        selected.Active = isChosen;
        ShowStatue(thumnail, levelBox, convergenceText, user.statueInfoSupport);
        nameBox.SetText(Text.Literal(user.username));
        skillNameBox.SetText(SkillOf(user, battle));
        lastLoginBox.SetText(LastLogin.CreateLastLoginText(user.lastLoginAt));
        friendPoints.Active = user.friendPoint > 0;
        mindValueBox.SetIntegerText(user.friendPoint);
        followerIcon.Active = user.IsFollowd;
        followIcon.Active = user.IsFollowing;
    }

    /// <summary>What it is called that he gives to the whole team.</summary>
    public static string SkillOf(SupportUserInfo user, BattleType battle)
    {
        // The type Battle takes the support skill, and all others the leader ability of the dt
        // kind, which gives an empty text when it is missing or invalid.
        if (battle == BattleType.Battle)
            return TextManager.Instance.GetString(user.supportSkillName);
        return user.dtLeaderAbilityInfo is { IsValid: true } ability ? TextManager.Instance.GetString(ability.AbilityName) : "";
    }

    public static void ShowStatue(SceneObject picture, BaseTextBox level, BaseTextBox convergence, SupportStatueInfo? statue)
    {
        string asset = ResourceConst.GetStatueThumnailAssetName(statue?.statueId ?? "");
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, picture, asset);
        level.SetIntegerText(statue?.level ?? 0);
        // Hidden for no statue and for 0, so neither a bare "+" nor "+0" is seen; a convergence of
        // 3 reads "+3".
        convergence.Object.Active = statue is { convergence: not 0 };
        convergence.SetText($"+{statue?.convergence}");
    }
}
