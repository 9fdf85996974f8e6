namespace Quarnby.Content;

internal static class Progression
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene.Add("ProfessionManager").Add<ProfessionManager>();
        // These two live on when the scene goes.
        scene.Add("PlayerLevelSystem").Add<PlayerLevelSystem>();
        scene.Add("CharacterBonusManager").Add<CharacterBonusManager>(static c => c.allCharacters = CharacterClasses.All);
    }
}
