namespace Quarnby.Content;

/// <summary>Steps sound like what is under the feet.</summary>
internal sealed class StepSounds : Component
{
    private readonly Dictionary<string, SoundClip[]> _clips = [];
    private Walker? _walker;
    private ThirdPersonController? _controller;
    private string _ground = "";

    protected override void Created()
    {
        (_walker, _controller) = (Get<Walker>(), Get<ThirdPersonController>());
        var sounds = Resources.Load<SoundLibrary>("Sounds");
        if (_controller is not null)
            _controller.LandingAudioClip = sounds?.Find("land");
        foreach (var name in (ReadOnlySpan<string>)["step_sand", "step_grass", "step_concrete", "step_metal", "step_wood"])
            _clips[name] = sounds?.Find(name) is { } clip ? [clip] : [];
    }

    protected override void Frame()
    {
        if (_walker.Live?.Ground is not { Collider: { } collider } ground || _controller.Live is not { } controller)
            return;
        var below =
            collider is TerrainCollider land ? SoundOf((GroundKind)land.KindAt(ground.Point))
            : collider.Node.Tag == Flooring.WoodenTag ? "step_wood"
            : collider.Body is null ? "step_concrete"
            : "step_metal";
        if (below == _ground)
            return;
        _ground = below;
        controller.FootstepAudioClips = _clips[below];
    }

    private static string SoundOf(GroundKind kind) =>
        kind switch
        {
            GroundKind.Asphalt or GroundKind.Concrete or GroundKind.Rock => "step_concrete",
            GroundKind.Grass or GroundKind.Field or GroundKind.Forest or GroundKind.Steppe => "step_grass",
            _ => "step_sand",
        };
}
