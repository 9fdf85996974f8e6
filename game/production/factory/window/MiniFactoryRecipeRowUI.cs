/*
 * Shows one recipe as a card; a click gives the panel whatever Recipe holds at that moment, so a
 * card can change its recipe without listening anew.
 */
namespace Quarnby;

/// <summary>A card of the factory's recipe list.</summary>
public sealed class MiniFactoryRecipeRowUI : Widget
{
    public Button button = null!;
    public Image highlight = null!;
    public Image icon = null!;
    public Label title = null!;
    public Image tierDot = null!;
    public Label state = null!;
    public Image lockIcon = null!;
    public Node queueBadge = null!;
    public Label queueBadgeText = null!;
    public Node cityBadge = null!;

    public WorkstationRecipe? Recipe { get; set; }

    protected override void Prepare() => Listen(button.Clicked, () => MiniFactoryPanelUI.Instance?.SelectRecipe(Recipe));

    public void SetQueued(int cycles)
    {
        // Zero or less hides the badge; its text is still set.
        queueBadge.IsActive = cycles > 0;
        queueBadgeText.Text = MiniFactoryPanelUI.Times(cycles);
    }
}
