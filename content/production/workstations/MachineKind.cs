namespace Quarnby.Content;

/// <summary>What tells one belt machine from another.</summary>
/// <param name="Id">The key of its record in the save.</param>
/// <param name="Furnish">Adds its house, its moving parts and what lies around, with the process point as origin.</param>
internal sealed record MachineKind(string Id, string TitleKey, WorkstationRecipe Recipe, Action<MachineYard> Furnish);
