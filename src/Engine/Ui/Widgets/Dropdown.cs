using System.Numerics;

namespace Qov.Engine;

/// <summary>Shows one of several options, and all of them while it is open.</summary>
public partial class Dropdown : Widget, IPointerClick, IFocus
{
    const int InFront = 400;

    readonly List<SceneObject> items = [];
    List<string> options = [];
    int index;
    Vector2 listPlace;

    /// <summary>Gets the new index, whether a click or code changed it.</summary>
    public event Action<int>? Changed;

    [Authored]
    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            index = Math.Clamp(index, 0, Math.Max(0, options.Count - 1));
            ShowCaption();
        }
    }

    /// <summary>Says which option is chosen.</summary>
    [Authored] public Text? Caption { get; set; }

    /// <summary>Appears with the options while it is open.</summary>
    [Authored] public SceneObject? List { get; set; }

    /// <summary>A hidden object with a button and a text, in the list: copied for each option.</summary>
    [Authored] public Button? Item { get; set; }

    public bool IsOpen { get; private set; }

    [Authored]
    public int Index
    {
        get => index;
        set
        {
            int next = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
            if (next == index)
                return;
            index = next;
            ShowCaption();
            Changed?.Invoke(index);
        }
    }

    public string CaptionText => index < options.Count ? options[index] : "";

    protected internal override void OnCreate()
    {
        base.OnCreate();
        List?.Active = false;
        Item?.Object.Active = false;
        ShowCaption();
    }

    protected internal override void OnDisabled() => Close();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (IsOpen)
            Close();
        else if (IsUsable)
            Open();
    }

    void Open()
    {
        if (List is null || Item is null)
            return;
        IsOpen = true;
        listPlace = List.NeedArea().Offset;
        List.Active = true;
        List.Need<Canvas>().Order = InFront;
        for (int i = 0; i < options.Count; i++)
        {
            int choice = i;
            var item = Item.Object.Copy(Item.Object.Parent);
            item.Name = $"option{i}";
            item.GetBelow<Text>()?.Value = options[i];
            item.Get<Button>()!.Clicked += () =>
            {
                Close();
                Index = choice;
            };
            item.Active = true;
            items.Add(item);
        }
        KeepOnScreen(List);
        PointerEvents.SetFocus(this);
    }

    /// <summary>A list that would reach below the screen opens upwards instead.</summary>
    static void KeepOnScreen(SceneObject list)
    {
        var area = list.NeedArea();
        if (area.ToPicture(area.Min).Y < 0)
            list.LocalPosition *= new Vector3(1, -1, 1);
        if (area.ToPicture(area.Max).Y is > Picture.Height and var top)
            list.LocalPosition -= new Vector3(0, (top - Picture.Height) / Canvas.PointsPerUnit, 0);
    }

    void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        if (List is not null)
        {
            List.Active = false;
            List.NeedArea().Offset = listPlace;
        }
        foreach (var item in items)
            item.Destroy();
        items.Clear();
        if (PointerEvents.Focus == this)
            PointerEvents.SetFocus(null);
    }

    /// <summary>The back key closes it, as a press elsewhere does.</summary>
    public void OnKey(in InputEvent e)
    {
        if (e is { Kind: InputKind.KeyDown, Key: Key.Back })
        {
            Input.Use(Key.Back);
            Close();
        }
    }

    public void OnFocusLost() => Close();

    void ShowCaption() => Caption?.Value = CaptionText;
}
