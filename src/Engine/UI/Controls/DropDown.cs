namespace Marchwyn.Engine.UI.Controls;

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
    private SceneObject? shield;

    /// <summary>The options, shown literally, without parsing tags.</summary>
    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            Close();
            ShowChosen();
        }
    }

    /// <summary>The selected index. Setting it from code raises no event.</summary>
    public int Value
    {
        get => value;
        set
        {
            this.value = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
            ShowChosen();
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

    public bool IsOpen => shield is not null;

    public void Open()
    {
        if (IsOpen || !IsRunning)
            return;
        shield = MakeShield();
        CoverAll(List, OpenOrder + 1);
        List.SetActive(true);
        var scroll = List.GetInChildren<ScrollView>();
        var holder = scroll?.Content.Object ?? List;
        for (int i = 0; i < options.Count; i++)
            AddEntry(holder, i);
        if (scroll is not null && value < holder.ChildCount)
            scroll.Show(holder.Child(value).Rect, isSmooth: false);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        shield?.Destroy();
        shield = null;
        var holder = List.GetInChildren<ScrollView>(inactiveToo: true)?.Content.Object ?? List;
        List.SetActive(false);
        // iterate over a copy: while the screen is being destroyed, destroyed entries stay in the child list
        foreach (var entry in holder.Children.ToArray())
            entry.Destroy();
    }

    protected internal override void Enabled()
    {
        List.SetActive(false);
        ShowChosen();
    }

    protected internal override void Disabled()
    {
        base.Disabled();
        Close();
    }

    protected internal override void PointerClicked(Touch touch)
    {
        if (IsUsable)
            Open();
    }

    private void Choose(int chosen)
    {
        Close();
        if (chosen == value)
            return;
        Value = chosen;
        Guard.Raise(this, Changed, chosen);
    }

    private void ShowChosen()
    {
        if (Label is null)
            return;
        Label.ReadsTags = false;
        Label.Value = value < options.Count ? options[value] : "";
    }

    private void AddEntry(SceneObject holder, int index)
    {
        var entry = Entry.Create(parent: holder);
        if (entry.GetInChildren<Text>() is { } text)
        {
            text.ReadsTags = false;
            text.Value = options[index];
        }
        if (entry.GetInChildren<Toggle>() is { } toggle)
        {
            toggle.IsOn = index == value;
            toggle.Changed += _ => Choose(index);
        }
        else if (entry.GetInChildren<Button>() is { } button)
            button.Click += () => Choose(index);
    }

    /// <summary>A full-screen button that closes the list on a click outside it, and swallows that click.</summary>
    private SceneObject MakeShield()
    {
        var canvas = Object;
        for (var place = Object; place is not null; place = place.Parent)
            canvas = place.Get<Canvas>() is null ? canvas : place;
        var made = new SceneObject("Shield", canvas);
        made.Rect.Anchor = Anchor.Stretch;
        made.Rect.Size = default;
        made.Add<Image>().Color = Color.Clear;
        made.Add<Button>().Click += Close;
        CoverAll(made, OpenOrder);
        return made;
    }

    private static void CoverAll(SceneObject thing, int order)
    {
        var canvas = thing.Get<Canvas>() ?? thing.Add<Canvas>();
        canvas.HasOwnOrder = true;
        canvas.Order = order;
    }
}
