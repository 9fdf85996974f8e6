/*
 * Shows the player's tool of one kind, or its absence, as picture, name, state text and wear bar.
 * Bind stores the click handler, and Refresh then redraws the place from the tool it is given,
 * where null means that the player has none. Picture and name come from ShowTool, which the
 * window's details call too, so a tool looks alike in both places.
 */
namespace Quarnby;

/// <summary>A place on the tool belt: the axe or pickaxe and how worn it is.</summary>
public sealed class InventoryToolSlotUI : Widget
{
    public static readonly Color BrokenColor = Color.Hex("#B5473A"),
        MissingIconColor = Color.White.WithAlpha(0.3f);
    private const float LowDurability = 0.5f;

    public HarvestToolKind kind;
    public Button button = null!;
    public Image iconImage = null!,
        durabilityFill = null!;
    public Label nameText = null!,
        valueText = null!;
    public Node durabilityRoot = null!,
        selectedFrame = null!;
    public Color durabilityGoodColor = Color.Hex("#3A8C57"),
        durabilityLowColor = Color.Hex("#D99A2B");

    private Action<HarvestToolKind>? _onClicked;

    public HarvestToolKind Kind => kind;

    internal static string BrokenText => Loc.GetOr("inv_tool_broken_value", "Сломан");
    internal static string NoneText => Loc.GetOr("inv_tool_none", "Нет");

    protected override void Prepare() => Listen(button.Clicked, () => _onClicked?.Invoke(kind));

    public void Bind(Action<HarvestToolKind> onClicked) => _onClicked = onClicked;

    public void Refresh(ToolManager.ToolInstance? tool)
    {
        ShowTool(kind, tool, iconImage, nameText);
        durabilityRoot.IsActive = tool is not null;
        (nameText.Color, valueText.Color, valueText.Text) = tool switch
        {
            null => (Theme.Ink2, Theme.Ink2, NoneText),
            { IsBroken: true } => (BrokenColor, BrokenColor, BrokenText),
            _ => (Theme.Ink, Theme.Ink2, $"{tool.durability}/{tool.MaxDurability}"),
        };
        // The cast comes before the division, as 30/120 in integers would be 0 and not 0.25. The
        // pattern keeps a missing tool or a maximum of zero out of the division and gives an empty
        // bar.
        SetDurability(tool is { MaxDurability: > 0 } ? (float)tool.durability / tool.MaxDurability : 0);
    }

    public void SetDurability(float fraction)
    {
        durabilityFill.FillAmount = Maths.Clamp01(fraction);
        // At exactly 0.5 the bar still has the good colour, at 0.49 the low one, at 0 or below the
        // broken one.
        durabilityFill.Color =
            fraction <= 0 ? BrokenColor
            : fraction < LowDurability ? durabilityLowColor
            : durabilityGoodColor;
    }

    public void SetSelected(bool selected) => selectedFrame.IsActive = selected;

    /// <summary>A tool that the player lacks is the pale picture of the simplest one.</summary>
    internal static void ShowTool(HarvestToolKind kind, ToolManager.ToolInstance? tool, Image icon, Label name)
    {
        // Without a tool the picture's id comes from the basic definition of the kind, and is null
        // if there is none.
        icon.ShowOrHide(RecipeIcons.ForTool((tool?.def ?? ToolCatalog.Basic(kind))?.id));
        icon.Color = tool is null ? MissingIconColor : Color.White;
        name.Text = tool is null ? ToolCatalog.KindName(kind) : ToolCatalog.Title(tool.def);
    }
}
