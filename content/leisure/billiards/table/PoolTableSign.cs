namespace Quarnby.Content;

/// <summary>Writes on both sides of a table's lamp who plays there, and from which level.</summary>
internal sealed class PoolTableSign : Component
{
    public BilliardNpcProfile? opponent;

    private Label[] _faces = [];

    protected override void Created()
    {
        var front = new Sign("", PoolTableModels.LampFront, 1.6f, 0.14f) { IsLiteral = true, Color = Color.Hex("#F2DFA8") };
        _faces = [front.Write(Node), (front with { At = front.At with { Z = -front.At.Z }, Turn = 180 }).Write(Node)];
        Listen(LocalizationManager.OnLanguageChanged, Write);
    }

    protected override void Started() => Write();

    private void Write()
    {
        foreach (var face in _faces)
            face.Text = opponent is null
                ? Loc.Get("billiards_sign_two")
                : Loc.Get("billiards_sign_fmt", opponent.DisplayName, opponent.unlockLevel);
    }
}
