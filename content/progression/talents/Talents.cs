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
            oil.Rate = 360;
            oil.Life = 2.2f;
            oil.Speed = 12;
            oil.Gravity = 1;
            (oil.Spread, oil.Most) = (6, 800);
            (oil.Size, oil.Growth, oil.Color) = (0.2f, 1.5f, new(0.06f, 0.05f, 0.04f, 0.85f));
        });
        fountain.OnMap("talent_ms_oil_fountain_name", "talent_fountain", Theme.InkWarning).poiData!.renderPriority = 70;
        return fountain;
    }
}
