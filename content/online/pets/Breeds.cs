namespace Quarnby.Content;

/// <summary>The dogs of pets.json.</summary>
internal static class Breeds
{
    [Resource(PetCatalog.ResourcesName)]
    private static PetCatalog MakeCatalog()
    {
        var pets = RecordJson.Read<PetData[]>(Resources.Load<string>("online/pets/pets.json")) ?? [];
        foreach (var pet in pets)
            pet.drawPicture = pet.drawPortrait = static () => Pictures.Of(FigureKinds.Dog, new("dog"), new(384, 384) { Icon = "pet" });
        return new() { pets = pets };
    }
}
