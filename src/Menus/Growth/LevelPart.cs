namespace Qov;

/// <summary>From which level somebody comes, to which it gets, and the bar to the next one.</summary>
[Authored]
public partial class LevelPart
{
    static readonly Color plain = Color.Parse("#FFF6DC"), risen = Color.Parse("#8FE3B0");

    public BaseTextBox levelBefCurrentText, levelAftCurrentText, levelAftAddText, levelAftMaxText;
    public BaseImgScript progressImage;

    /// <summary>The level to start from, while another is in sight.</summary>
    public SceneObject before;

    public void Show(int from, int to, int most)
    {
        before.Active = to > from;
        levelBefCurrentText.SetIntegerText(from);
        levelAftCurrentText.SetIntegerText(to);
        UIUtil.SetTextColor(levelAftCurrentText, to > from ? risen : plain);
        levelAftAddText.SetText(BuildSceneManager.GetSabunString(to, from));
        levelAftMaxText.SetIntegerText(most);
    }

    public void Show((int Level, int MaxLevel, ExpPartUI.Way Way) preview)
    {
        Show(preview.Level, preview.Way.Level, preview.MaxLevel);
        Fill(preview.Way);
    }

    /// <summary>The highest level has a full bar.</summary>
    public void Fill(ExpPartUI.Way way) => Fill(way.Whole == 0 ? 1 : (float)way.Done / way.Whole);

    public void Fill(float share) => progressImage.SettingUpdate(share, 1);
}
