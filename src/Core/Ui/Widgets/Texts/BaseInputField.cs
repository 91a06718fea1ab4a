/*
 * Wraps a CustomInputField so that screens can use it whether or not one is there. Members reach
 * it through Field, and without one the setters and registrations do nothing. TryGetNumeric parses
 * what GetText returns, with the separators of the current culture.
 */
using System.Globalization;

namespace GwSystem.GwUI;

/// <summary>A text that the player types.</summary>
public partial class BaseInputField : Component
{
    [Authored(Optional = true)] public CustomInputField? inputField;
    [Authored(Optional = true)] public Text? placeholderText;

    /// <summary>
    /// Looked up on first use and kept in inputField; as long as none is found, each use searches
    /// again.
    /// </summary>
    protected CustomInputField? Field => inputField ??= Get<CustomInputField>();

    public bool Interactable
    {
        get => Field is { Interactable: true };
        set
        {
            if (Field is { } typed)
                typed.Interactable = value;
        }
    }

    /// <summary>The most letters; 0 is no limit.</summary>
    public void SetInputLimit(int maxCount)
    {
        if (Field is { } typed)
            typed.Limit = maxCount;
    }

    public void RegistOnValueChanged(Action<string> handler)
    {
        // A handler registered twice is called twice; one registered while there is no field is
        // lost, not kept for later.
        if (Field is { } typed)
            typed.Changed += handler;
    }

    public void UnRegistOnValueChanged(Action<string> handler)
    {
        // Takes off only an equal delegate, so callers must keep the one they registered.
        if (Field is { } typed)
            typed.Changed -= handler;
    }

    public void RegistOnEndEdit(Action<string> handler)
    {
        if (Field is { } typed)
            typed.Ended += handler;
    }

    public void UnRegistOnEndEdit(Action<string> handler)
    {
        if (Field is { } typed)
            typed.Ended -= handler;
    }

    /// <summary>What stands in the empty field.</summary>
    public void SetDefaultText(string text)
    {
        // An assigned placeholderText wins over the field's own and works even without a field.
        if ((placeholderText ?? Field?.Placeholder) is { } placeholder)
            placeholder.Value = text;
    }

    public void SetText(string text)
    {
        if (Field is { } typed)
            typed.Value = text;
    }

    public string GetText() => Field?.Value ?? "";

    /// <summary>The text as a number, or else the default.</summary>
    public double TryGetNumeric(double defaultValue) =>
        double.TryParse(GetText(), NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out double number) ? number : defaultValue;
}
