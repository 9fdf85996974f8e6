namespace Quarnby;

/// <summary>One number of the passport. Those that lead to a window are buttons.</summary>
public sealed class PassportStatCardUI : Widget
{
    public const float CardW = 237,
        CardH = 86,
        HintW = 18;

    public Label labelText = null!;
    public Label valueText = null!;
    public Image iconImage = null!;
    public Button button = null!;
    public Node tapHint = null!;

    /// <summary>Empty: the object's name says which stat it shows.</summary>
    public string statId = "";
    public Color iconColor = Color.White;

    public Signal<string> OnClicked { get; } = new();

    public string Id { get; private set; } = "";

    /// <summary>The layout has it switched off, and so it stays.</summary>
    public bool HiddenByDesign { get; private set; }

    public string? DesignId => statId.Length > 0 ? statId : PassportStats.IdFromObjectName(Node.Name, PassportStats.CardPrefix);

    protected override void Prepare() => Listen(button.Clicked, () => OnClicked.Raise(Id));

    /// <param name="created">It is a copy of the template, and not one that the layout has placed.</param>
    public void Bind(string id, bool clickable, bool created)
    {
        (Id, HiddenByDesign) = (id, !Node.IsActive);
        SetClickable(clickable);
        ApplyIcon(id, created);
    }

    public void Set(string label, string value) => (labelText.Text, valueText.Text) = (label, value);

    private void SetClickable(bool clickable) => button.IsEnabled = tapHint.IsActive = clickable;

    private void ApplyIcon(string id, bool created)
    {
        if (!created && iconImage.Sprite is not null)
            return;
        iconImage.ShowOrHide(PassportIcons.For(id));
        iconImage.Color = iconColor;
    }
}
