namespace Quarnby;

/// <summary>One recipe of a machine: what it makes of what, and why it can't be chosen or what the machine holds for it.</summary>
public sealed class WorkstationRecipeRowUI : Widget
{
    private static readonly Color LockedColor = new(1, 0.55f, 0.45f),
        LockedBackground = Color.White.WithAlpha(0.03f),
        SelectedBackground = new(0.16f, 0.5f, 0.46f, 0.3f);

    public Image bg = null!;
    public Image picture = null!;
    public Label title = null!;
    public Label formula = null!;
    public Label state = null!;
    public Button select = null!;
    public Label selectLabel = null!;

    private WorkstationController? _machine;
    private WorkstationRecipe? _recipe;

    private static string SelectedText => Loc.GetOr("ws_recipe_selected", "Выбран");

    protected override void Prepare() => Listen(select.Clicked, OnSelectClicked);

    public void Show(WorkstationController machine, WorkstationRecipe recipe)
    {
        (_machine, _recipe) = (machine, recipe);
        var isLocked = WorkstationController.GetLockKind(recipe, out var lockText) != WorkstationController.LockKind.None;
        var isSelected = machine.HasSelectedRecipe && machine.SelectedRecipe == recipe;
        var time = Loc.GetOr("ws_recipe_time", "{0} с", MathF.Round(recipe.craftSeconds));

        picture.ShowOrHide(RecipeIcons.For(recipe));
        title.Text = WorkstationController.GetRecipeTitle(recipe) + TierTag(recipe);
        title.Color = isLocked ? Theme.Text2 : Theme.Text;
        formula.Text = Loc.Line($"{RecipeCatalog.FormatFormula(recipe)}   ·   {time}");
        state.Text = lockText ?? (isSelected ? $"{SelectedText}  ·  {BufferStatus(machine, recipe)}" : "");
        state.Color = isLocked ? LockedColor : Theme.Gold;
        state.Node.IsActive = isLocked || isSelected;
        bg.Color =
            isSelected ? SelectedBackground
            : isLocked ? LockedBackground
            : Theme.Card;
        select.IsInteractable = !isLocked && !isSelected && machine.CanChangeRecipe;
        selectLabel.Text = isSelected ? SelectedText : Loc.GetOr("ws_recipe_select", "Выбрать");
    }

    private static string TierTag(WorkstationRecipe recipe) =>
        RecipeCatalog.Get(recipe.bookRecipeId) is { tier: var tier }
            ? $"  <size=70%><color=#{WorkstationRecipePanelUI.TierColor(tier).ToHex()}>{RecipeCatalog.TierName(tier)}</color></size>"
            : "";

    private static string BufferStatus(WorkstationController machine, WorkstationRecipe recipe)
    {
        var held = recipe.InputLines.Select(line =>
            Loc.Line(
                $"{machine.GetBufferCount(line.Resource) + machine.GetQueuedCount(line.Resource)}/{line.Amount} {ResourceWarehouse.NameOf(line.Resource)}"
            )
        );
        return Loc.GetOr("ws_recipe_in_machine", "В станке: {0}", Loc.List(held));
    }

    private void OnSelectClicked()
    {
        if (_machine.Live is { } machine && !machine.TrySelectRecipe(_recipe, out var error))
            HudHintToastUI.Instance?.Show(error);
    }
}
