using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>No machine of the game has a choice, so this one borrows recipes from the factory.</summary>
public class RecipePicker : WindowSample<WorkstationRecipePanelUI>
{
    public static WorkstationRecipe Frames => Array.Find(Factory, static recipe => recipe.recipeId == "frame")!;

    private static WorkstationRecipe[] Factory => Resources.Load<WorkstationRecipe[]>(WorkstationRecipe.FactoryRecipes)!;

    private WorkstationController? _machine;

    public override void Fill(Stage stage)
    {
        _machine = new Node("Joinery").Add<WorkstationController>(static machine =>
        {
            machine.recipeCatalog = [.. Factory.Where(static recipe => recipe.xpProfession == ProfessionType.Wood && !recipe.IsItemOutput)];
            machine.beltStart = machine.beltEnd = machine.Node;
        });
        _machine.TrySelectRecipe(_machine.GetRecipeAt(3), out _);
    }

    public override void Open(Stage stage) => WorkstationRecipePanelUI.Open(_machine);
}
