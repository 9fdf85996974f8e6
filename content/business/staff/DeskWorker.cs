namespace Quarnby.Content;

/// <summary>An employee at a desk. The figure is there only while the camera is near.</summary>
internal sealed class DeskWorker : Component
{
    private const float SeenWithin = 60,
        LooksEvery = 0.4f;

    /// <summary>Sooner than for people outdoors: there are sixteen, half hidden by their desks.</summary>
    private static readonly float[] CoarserAt = [6, 10, 18];

    public string CandidateId = "";

    private Task? _dressing;
    private Node? _figure;

    protected override void Activated()
    {
        if (GraphicsSettings.CanDraw)
            Run(ComeAndGo());
    }

    private IEnumerator<Wait> ComeAndGo()
    {
        // Each at another moment, so that no frame makes them all.
        yield return Wait.RealSeconds(Node.Id % 20 * LooksEvery / 20);
        while (true)
        {
            var isNear = Camera.Main is { } camera && Vector3.Distance(camera.Node.Position, Node.Position) < SeenWithin;
            if (isNear && _figure is null && IsDressed())
                _figure = SitDown();
            _figure?.IsActive = isNear;
            yield return Wait.RealSeconds(LooksEvery);
        }
    }

    /// <summary>Meshes are made beside the game.</summary>
    private bool IsDressed()
    {
        var model = FigureKinds.Human.ModelOf(CandidateLooks.ById[CandidateId]);
        return (_dressing ??= Task.Run(() => model.Levels)).IsCompleted;
    }

    private Node SitDown()
    {
        var seated = new Node("Figure", Node);
        FigureKinds.Human.Make(CandidateLooks.ById[CandidateId]).Copy(seated);
        var body = seated.GetInChildren<ModelRenderer>()!;
        body.Model = new(body.Model!.Name, body.Model.Levels, CoarserAt);
        // The sun doesn't get in here.
        body.CastsShadow = false;
        var animator = seated.Add<Animator>(static a => a.Controller = Resources.Load<AnimatorController>("Animators/People"));
        animator.Speed = Chance.Range(0.94f, 1.06f);
        animator.Play(0, "DeskWork", at: Chance.Range(0f, 1f));
        return seated;
    }
}
