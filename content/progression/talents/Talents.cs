namespace Quarnby.Content;

internal static class Talents
{
    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("TalentManager").Add<TalentManager>();

    [Resource(TalentMilestoneRuntime.LabelResource)]
    private static Node Label()
    {
        var board = new Node("TalentLabel");
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        new Node("Text", board)
            .Add<Label>(static label =>
            {
                (label.Shadow, label.FontSize, label.Weight) = (Theme.TextShadow, 60, FontWeight.Bold);
                (label.Align, label.CatchesTaps) = (TextAlign.Centre, false);
            })
            .Size(600, 80)
            .At(Anchor.Centre);
        Billboard.Ensure(board, Billboard.Mode.LookAtCamera);
        board.Add<ClearOfHud>();
        return board;
    }

    [Resource(TalentMilestoneRuntime.FountainResource)]
    private static Node Fountain()
    {
        var fountain = new Node("Fountain") { LocalPosition = new(0, 1, PumpJackModel.HeadRadius) };
        // A narrow column, drops that fly apart above it and fall, and their spray.
        Add(rate: 260, speed: 11.5f, spread: 1.2f, life: 0.8f, size: 0.32f, growth: 0.4f).Drag = 0;
        Add(rate: 330, speed: 11.5f, spread: 8, life: 2.6f, size: 0.12f, growth: 1.2f).Streak = 0.04f;
        var spray = Add(rate: 30, speed: 11, spread: 6, life: 2.2f, size: 0.4f, growth: 3.5f);
        (spray.IsMisty, spray.Color) = (true, spray.Color with { A = 0.3f });
        fountain.OnMap("talent_ms_oil_fountain_name", "talent_fountain", Theme.InkWarning).poiData!.renderPriority = 70;
        return fountain;

        ParticleEmitter Add(float rate, float speed, float spread, float life, float size, float growth) =>
            fountain.Add<ParticleEmitter>(oil =>
            {
                (oil.Rate, oil.Speed, oil.Spread, oil.Life) = (rate, speed, spread, life);
                (oil.Gravity, oil.Size, oil.Growth) = (1.1f, size, growth);
                (oil.Color, oil.Most) = (new(0.2f, 0.125f, 0.07f), 800);
            });
    }
}
