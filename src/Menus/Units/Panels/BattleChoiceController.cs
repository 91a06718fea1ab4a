namespace Qov;

/// <summary>Beside all that is told about a statue or a mind: for which battles. A touch turns to the others.</summary>
public partial class BattleChoiceController : Component
{
    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] BaseTextBox buttonText;

    BattleType battle = BattleType.DTBattle;

    /// <param name="show">Tells what counts in these battles: now, and after each touch.</param>
    public void Begin(Action<BattleType> show)
    {
        this.On(button, () =>
        {
            battle = battle == BattleType.DTBattle ? BattleType.Battle : BattleType.DTBattle;
            Show();
        });
        Show();

        void Show()
        {
            buttonText.SetTextLabel(battle == BattleType.DTBattle ? "Quest_ModeTurns" : "Quest_ModeHand");
            show(battle);
        }
    }
}
