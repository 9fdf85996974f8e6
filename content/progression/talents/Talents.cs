namespace Quarnby.Content;

internal static class Talents
{
    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("TalentManager").Add<TalentManager>();

    [Resource(TalentMilestoneRuntime.FountainResource)]
    private static Node Fountain()
    {
        var fountain = new Node("Fountain") { LocalPosition = new(0, 1, PumpJackModel.HeadRadius) };
        fountain.Add<ParticleEmitter>(static oil =>
        {
            oil.Rate = 150;
            oil.Life = 2.2f;
            oil.Speed = 12;
            oil.Gravity = 1;
            (oil.Spread, oil.Most) = (5, 340);
            (oil.Size, oil.Growth, oil.Color) = (0.4f, 2.4f, new(0.13f, 0.08f, 0.045f, 0.95f));
        });
        fountain.OnMap("talent_ms_oil_fountain_name", "talent_fountain", Theme.InkWarning).poiData!.renderPriority = 70;
        return fountain;
    }
}
