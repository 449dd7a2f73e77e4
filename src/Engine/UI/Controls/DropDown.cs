namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI.Layout;
using Marchwyn.Engine.UI.Pointer;

/// <summary>Selects one of several options from a list that opens on top of the UI.</summary>
public sealed class DropDown : Control
{
    private const int OpenOrder = 30000;

    private List<string> options = [];
    private int value;
    private SceneObject? backdrop;
    private Vector2? fullListSize;

    /// <summary>The options, shown literally, without parsing tags.</summary>
    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            Close();
            UpdateLabel();
        }
    }

    /// <summary>The selected index. Setting it from code raises no event.</summary>
    public int Value
    {
        get => value;
        set
        {
            this.value = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
            UpdateLabel();
        }
    }

    /// <summary>Shows the selected option.</summary>
    public Text? Label { get; set; }

    /// <summary>Active while open. Entries are added to its scroll view's content, or directly to it.</summary>
    public SceneObject List { get; set; }

    /// <summary>The entry template: a button with a text, or a toggle, which is on for the selected option.</summary>
    public Template Entry { get; set; }

    /// <summary>Raised when the player selects another option.</summary>
    public event Action<int>? Changed;

    public bool IsOpen => backdrop is not null;

    public void Open()
    {
        if (IsOpen || !IsRunning)
            return;
        backdrop = CreateBackdrop();
        SetDrawOrder(List, OpenOrder + 1);
        List.SetActive(true);
        var scroll = List.GetInChildren<ScrollView>();
        var container = scroll?.Content.Object ?? List;
        for (int i = 0; i < options.Count; i++)
            AddEntry(container, i);
        if (scroll is not null)
            FitList(scroll);
        if (scroll is not null && value < container.ChildCount)
            scroll.ScrollTo(container.Child(value).Rect, isSmooth: false);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        backdrop?.Destroy();
        backdrop = null;
        var container = List.GetInChildren<ScrollView>(includeInactive: true)?.Content.Object ?? List;
        List.SetActive(false);
        // iterate over a copy: while the screen is being destroyed, destroyed entries stay in the child list
        foreach (var entry in container.Children.ToArray())
            entry.Destroy();
    }

    protected internal override void Enabled()
    {
        List.SetActive(false);
        UpdateLabel();
    }

    protected internal override void Disabled()
    {
        base.Disabled();
        Close();
    }

    protected internal override void PointerClicked(PointerEvent pointer)
    {
        base.PointerClicked(pointer);
        if (IsUsable)
            Open();
    }

    /// <summary>A list that need not scroll ends below its last entry.</summary>
    private void FitList(ScrollView scroll)
    {
        List.Rect.Size = fullListSize ??= List.Rect.Size;
        float spare = scroll.Rect.Height - scroll.Content.Height;
        if (scroll.IsVertical && spare > 0)
            List.Rect.Size -= new Vector2(0, spare);
    }

    private void Select(int index)
    {
        Close();
        if (index == value)
            return;
        Value = index;
        SafeCall.Raise(this, Changed, index);
    }

    private void UpdateLabel()
    {
        if (Label is null)
            return;
        Label.ParsesTags = false;
        Label.Value = value < options.Count ? options[value] : "";
    }

    private void AddEntry(SceneObject container, int index)
    {
        var entry = Entry.Create(parent: container);
        if (entry.GetInChildren<Text>() is { } text)
        {
            text.ParsesTags = false;
            text.Value = options[index];
        }
        if (entry.GetInChildren<Toggle>() is { } toggle)
        {
            toggle.IsOn = index == value;
            toggle.Changed += _ => Select(index);
        }
        else if (entry.GetInChildren<Button>() is { } button)
            button.Click += () => Select(index);
    }

    /// <summary>A full-screen button that closes the list on a click outside it, and swallows that click.</summary>
    private SceneObject CreateBackdrop()
    {
        var canvas = Object;
        for (var ancestor = Object; ancestor is not null; ancestor = ancestor.Parent)
            canvas = ancestor.Get<Canvas>() is null ? canvas : ancestor;
        var created = new SceneObject("Backdrop", canvas);
        created.Rect.Anchor = Anchor.Stretch;
        created.Rect.Size = default;
        created.Add<Image>().Color = Color.Clear;
        created.Add<Button>().Click += Close;
        SetDrawOrder(created, OpenOrder);
        return created;
    }

    private static void SetDrawOrder(SceneObject obj, int order)
    {
        var canvas = obj.Get<Canvas>() ?? obj.Add<Canvas>();
        canvas.HasOwnOrder = true;
        canvas.Order = order;
    }
}
