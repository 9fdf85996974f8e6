using static Quarnby.PartyUiBuild;

namespace Quarnby;

/// <summary>Opens the edit mode. It is there while the owner is at home, and pulses while he has yet to learn of it.</summary>
public sealed class FurnitureEditButtonUI : FurnitureScreenPart<FurnitureEditButtonUI>
{
    public const string PrefabResourcePath = "UI/FurnitureEditButton";
    public const float PulsePeriod = 1.2f;
    public const float PulseScale = 0.08f;

    public Button button = null!;

    private FurnitureEditController? _controller;

    public bool IsPulsing { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, OnClick);

    protected override void Frame()
    {
        if (IsPulsing)
            Scale(1 + (PulseScale * (float)Math.Sin(Math.Tau * Time.RealNow / PulsePeriod)));
    }

    public static FurnitureEditButtonUI? Ensure(FurnitureEditController controller)
    {
        var ui =
            Instance
            ?? Make(
                PrefabResourcePath,
                PartyUiBuild.ResolveHudCanvas()?.Node,
                "[FurnitureEditButton] Не нашёл HUD-канвас — кнопку «Обустроить» не показать."
            );
        ui?._controller = controller;
        return ui;
    }

    public static void RefreshVisibility() => Instance?.Refresh();

    public void Refresh()
    {
        var decor = ApartmentDecorManager.Instance;
        Node.IsActive = ApartmentSession.IsOwner && decor is { IsApplied: true } && _controller is not { IsActive: true };
        IsPulsing =
            Node.IsActive
            && decor!.PlacedCount == 0
            && (decor.HasJustHinted || ApartmentDecorManager.Section is { furnitureHintShown: false });
        Scale(1);
    }

    protected override void BuildFallback()
    {
        var offset = FurnitureEditController.Instance?.EditButtonOffset ?? default;
        button = Plain.Button("Button", Node, ButtonAccent, 24, out _, Loc.GetOr("furn_edit_button", "Обустроить"));
        button
            .At(Anchor.Right, -offset.X, offset.Y)
            .Size(220, 72)
            .Add<ButtonKey>(static keys => (keys.Key, keys.GamepadKey) = (Key.B, Key.GamepadUp));
    }

    private void OnClick() => _controller?.Enter();

    private void Scale(float factor) => button.Node.LocalScale = new(factor, factor, 1);
}
