using System.Numerics;

namespace Qov.dtbattle;

/// <summary>One turn of those to come. Its place is the layout's; it glides there from where its character stood before.</summary>
public partial class DTBattleOrderUIController : Component
{
    [Authored] SceneObject enemyFrame, decideFrame, reserveFrame;
    [Authored] SceneObject thumnail, blink, bossLabel;
    [Authored] List<SceneObject> labelList;
    [Authored] Image decideSkillIcon;
    [Authored] SceneObject predict;
    [Authored] BaseTextBox predictCount;

    string statueId = "";

    public ObjectHandle handle { get; private set; }

    /// <summary>From one place of the order to the next.</summary>
    const float Step = 66;

    /// <summary>By how many places it is still to the right of its own.</summary>
    public float Lag => Object.NeedArea().Shift.X / Step;

    public void SetInfo(BattleUIOrderInfo info, BattleIconUIController icons, bool isDecide)
    {
        Object.Active = true;
        handle = info.character.Handle;
        bool isEnemy = info.character.Member is { teamType: TeamType.Enemy };
        enemyFrame.Active = isEnemy;
        decideFrame.Active = !isEnemy && isDecide;
        reserveFrame.Active = !isEnemy && !isDecide;
        blink.Active = info.isBlink;
        bossLabel.Active = info.character.Member is { attribute: InTeamAttribute.Boss };
        info.character.Member?.ShowLetter(labelList);
        decideSkillIcon.Object.Active = isDecide;
        if (isDecide)
            decideSkillIcon.Sprite = icons.GetIcon(SkillSigns.Icon(info.skill));
        predict.Active = info.countDownTimer is >= 0 and < 4;
        predictCount.SetIntegerText(info.countDownTimer);
        ShowFace(info.character.StatueId);
    }

    public void ShowFace(string whose)
    {
        if (statueId == whose)
            return;
        statueId = whose;
        Thumbnails.ShowStatue(thumnail, statueId);
    }

    public void ResetInfo()
    {
        handle = default;
        Object.Active = false;
    }

    /// <summary>Glides to its own place from one that is so many to the right.</summary>
    public void ComeFrom(float places) => Object.NeedArea().Shift = new(places * Step, 0);

    protected override void OnFrame()
    {
        var area = Object.NeedArea();
        if (area.Shift == Vector2.Zero)
            return;
        var shift = Vector2.Lerp(area.Shift, Vector2.Zero, Math.Min(1, GameConst.DTBattleOrderUIIconSpeedFactor * Clock.RealDelta));
        area.Shift = shift.LengthSquared() < 0.25f ? Vector2.Zero : shift;
    }
}
