namespace Quarnby.Content;

/// <summary>A dog in its run: it sits and sniffs, and greets whoever comes to the fence.</summary>
public sealed class KennelDog : Component
{
    private const float NoticesAt = 6,
        ForgetsAt = 10,
        MoodSeconds = 7;

    public string petId = "";

    /// <summary>So that the four don't do the same at once.</summary>
    public float offsetSeconds;

    private Animator _figure = null!;
    private bool _hasGreeted;

    protected override void Created() => _figure = Breeds.MakeFigure(petId, Node);

    protected override void Frame()
    {
        if (LocalPlayerRig.PlayerTransform is not { } player)
            return;
        var distance = Maths.FlatDistance(player.Position, Node.Position);
        _figure.SetBool("Sit", (int)((Time.Now + offsetSeconds) / MoodSeconds) % 3 == 0);
        if (distance > ForgetsAt)
            _hasGreeted = false;
        if (_hasGreeted || distance > NoticesAt)
            return;
        _hasGreeted = true;
        _figure.SetTrigger("Greet");
        GameSfx.Play3D("pet_bark_greet", Node.Position, 0.7f, 3, 25, 0.8f);
    }
}
