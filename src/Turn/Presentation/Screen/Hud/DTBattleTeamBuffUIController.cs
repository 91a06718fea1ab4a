namespace Qov.dtbattle;

/// <summary>One of the buffs that work on somebody: its sign, and what it does in words.</summary>
public partial class DTBattleTeamBuffUIController : Component
{
    [Authored] Image icon;
    [Authored] BaseTextBox commentTextBox;

    public void SetInfo(BattleIconUIController icons, CharacterAffectGroup affects, CharacterAffectBuff charaAffectBuff)
    {
        icon.Enabled = charaAffectBuff.IconName.Valid;
        if (icon.Enabled)
            icon.Sprite = icons.GetBuffDebuffIcon(charaAffectBuff.IconName);
        string text = TextConvertUtil.GetBuffText(affects, charaAffectBuff);
        commentTextBox.SetText(TextManager.Instance.GetStringFormat("Battle_BuffLine", text, charaAffectBuff.StockTurns));
    }
}
