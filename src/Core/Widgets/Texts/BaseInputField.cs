using System.Globalization;

namespace GwSystem.GwUI;

/// <summary>A text that the player types.</summary>
public partial class BaseInputField : Component
{
    [Authored(Optional = true)] public CustomInputField? inputField;
    [Authored(Optional = true)] public Text? placeholderText;

    protected CustomInputField? Field => inputField ??= Get<CustomInputField>();

    public bool Interactable
    {
        get => Field is { Interactable: true };
        set => Field?.Interactable = value;
    }

    /// <summary>The most letters; 0 is no limit.</summary>
    public void SetInputLimit(int maxCount) => Field?.Limit = maxCount;

    public void RegistOnValueChanged(Action<string> handler) => Field?.Changed += handler;

    public void UnRegistOnValueChanged(Action<string> handler) => Field?.Changed -= handler;

    public void RegistOnEndEdit(Action<string> handler) => Field?.Ended += handler;

    public void UnRegistOnEndEdit(Action<string> handler) => Field?.Ended -= handler;

    /// <summary>What stands in the empty field.</summary>
    public void SetDefaultText(string text) => (placeholderText ?? Field?.Placeholder)?.Value = text;

    /// <summary>What is typed from now on comes here.</summary>
    public void Focus() => Field?.BeginEdit();

    public void SetText(string text) => Field?.Value = text;

    public string GetText() => Field?.Value ?? "";

    /// <summary>The text as a number, or else the default.</summary>
    public double TryGetNumeric(double defaultValue) =>
        double.TryParse(GetText(), NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out double number)
            ? number : defaultValue;
}
