/*
 * Blends HUD icons between their day colours and a night tint. On activation it gathers the images
 * and their colours once, takes the present state from NightLightsManager without a fade, and
 * listens for changes. A change only moves _target; Frame then brings _blend toward it, and
 * SetBlend recolours the icons from the stored day colours.
 */
namespace Quarnby;

/// <summary>Gives the icons of the controls their night colour, as a dashboard's lamps do. Dark ones are lifted, so that they stay readable.</summary>
public sealed class HudNightIconTint : Component
{
    private const float MinVisibleAlpha = 0.05f,
        DarkTintLuminance = 0.5f;

    [Unplaced("Whichever of them a screen has.")]
    private static readonly string[] DefaultRoots = ["Lights", "Mobile Controllers", "Steering Helpers", "Joystick"];

    /// <summary>None collects all images below the nodes of <see cref="autoCollectRoots"/>.</summary>
    public Image[] icons = [];
    public string[] autoCollectRoots = DefaultRoots;
    public Color nightColor = Color.White;
    public float nightStrength = 1;
    public bool liftDarkTints = true;

    /// <summary>Of real time.</summary>
    public float transitionSeconds = 1.5f;

    /// <summary>
    /// Runs parallel to _dayColors by index, so neither may change without the other. Destroyed
    /// images keep their place and are skipped.
    /// </summary>
    private readonly List<Image> _active = new(16);
    private Color[]? _dayColors;
    private float _blend,
        _target;

    protected override void Activated()
    {
        WhileActive.Listen(NightLightsManager.OnNightChanged, HandleNightChanged);
        Prepare();
        SetBlend(_target = NightLightsManager.Instance is { IsNight: true } ? 1 : 0);
    }

    protected override void Frame()
    {
        // Real time keeps the fade going at any game speed. At 1.5 seconds, a frame of 0.03 moves
        // the blend by 0.02.
        if (_blend != _target)
            SetBlend(Maths.MoveTowards(_blend, _target, Time.RealDelta / MathF.Max(0.001f, transitionSeconds)));
    }

    /// <summary>
    /// Gives surviving images their day colours back. If it was never activated, _active is empty
    /// and _dayColors isn't touched.
    /// </summary>
    protected override void Destroyed() => SetBlend(0);

    public static float Luminance(Color color) => (0.299f * color.R) + (0.587f * color.G) + (0.114f * color.B);

    public static void CollectIcons(Node root, string[] names, List<Image> result)
    {
        foreach (var name in names)
            if (name.Length > 0)
                CollectUnderNamed(root, name, result);
    }

    public static void CollectUnderNamed(Node node, string name, List<Image> result)
    {
        // The search goes down until a name matches and stops there, since the match already
        // yields all images below it.
        if (node.Name != name)
        {
            foreach (var child in node.Children)
                CollectUnderNamed(child, name, result);
            return;
        }
        foreach (var image in node.GetAllInChildren<Image>(evenInactive: true))
            if (
                image.Color.A >= MinVisibleAlpha
                && image.Node.GetInParents<Veltra_UI_SteeringWheelController>() is null
                && !result.Contains(image)
            )
                result.Add(image);
    }

    public void Prepare()
    {
        // Collecting again at night would store tinted colours as day colours, so a later
        // activation keeps the first set.
        if (_dayColors is not null)
            return;
        _active.AddRange(icons);
        if (icons.Length == 0)
            CollectIcons(Node, autoCollectRoots, _active);
        _dayColors = [.. _active.Select(static icon => icon.Color)];
    }

    public void SetBlend(float blend)
    {
        _blend = blend;
        for (var i = 0; i < _active.Count; i++)
            _active[i].Live?.Color = Color.Lerp(_dayColors![i], AtNight(_dayColors[i]), nightStrength * blend);
    }

    public void HandleNightChanged(bool night) => _target = night ? 1 : 0;

    /// <summary>
    /// Multiplying would leave a dark icon dark: a grey of 0.2 is below 0.5 and takes the night
    /// colour whole, while one of 0.8 is multiplied by it. The icon's own alpha stays either way.
    /// </summary>
    private Color AtNight(Color day) =>
        liftDarkTints && Luminance(day) < DarkTintLuminance
            ? nightColor.WithAlpha(day.A)
            : new(day.R * nightColor.R, day.G * nightColor.G, day.B * nightColor.B, day.A);
}
