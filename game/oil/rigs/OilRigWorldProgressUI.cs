namespace Quarnby;

/// <summary>A bar over a running rig: how far its next barrel is, in the colour of its condition.</summary>
public sealed class OilRigWorldProgressUI : Component
{
    private const float LeastAlpha = 0.001f;
    private const int ColorSteps = 50;

    public OilRigController? rig;
    public Slider? progressSlider;
    public Image? fillImage;
    public bool hideWhenIdle = true;

    /// <summary>Alpha a second.</summary>
    public float fadeSpeed = 5;
    public bool lookAtCamera = true;
    public Color lowConditionColor = new(1, 0, 0),
        highConditionColor = new(0, 1, 0);
    public Camera? mainCamera;
    public AlphaGroup? canvasGroup;

    protected override void Created()
    {
        rig ??= Node.GetInParents<OilRigController>();
        canvasGroup ??= Get<AlphaGroup>();
        if (progressSlider is null)
            return;
        (progressSlider.Min, progressSlider.Max, progressSlider.Value) = (0, 1, 0);
        fillImage ??= progressSlider.FillArea?.Get<Image>();
    }

    protected override void Started() => mainCamera ??= Camera.Main;

    protected override void Frame()
    {
        if (rig.Live is not { } source || progressSlider.Live is not { } slider || canvasGroup.Live is not { } group)
            return;
        var alpha = !hideWhenIdle || source.IsRunning ? 1 : 0;
        if (!Maths.Approximately(group.Alpha, alpha))
            group.Alpha = Maths.MoveTowards(group.Alpha, alpha, fadeSpeed * Time.Delta);
        if (group.Alpha <= LeastAlpha)
            return;
        slider.Value = source.ProductionProgress01;
        fillImage
            .Live
            ?.Color = Color.Lerp(
                lowConditionColor,
                highConditionColor,
                (float)Maths.Round(ColorSteps * source.ConditionNormalized) / ColorSteps
            );
        if (lookAtCamera && mainCamera.Live is { } camera)
            Billboard.Face(Node, camera, Billboard.Mode.LockYAxis);
    }
}
