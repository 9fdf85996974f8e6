namespace Quarnby;

/// <summary>Gives every button below its node the click sound, also those that come later.</summary>
public sealed class UIAutoClickSound : Component
{
    /// <summary>Buttons with one of these in their name stay silent.</summary>
    public string[] excludeButtonNames = [];

    protected override void Activated() => WhileActive.Listen(Button.AnyClicked, OnAnyButtonClicked);

    public bool IsExcluded(string buttonName) =>
        excludeButtonNames.Any(part => part.Length > 0 && buttonName.Contains(part, StringComparison.Ordinal));

    private void OnAnyButtonClicked(Button button)
    {
        if (button.Node.IsBelow(Node) && !IsExcluded(button.Node.Name) && !IsHeld(button))
            UISoundManager.PlayClick();
    }

    /// <summary>Pedals, steering arrows and the buttons for walking are held, not clicked.</summary>
    private static bool IsHeld(Button button) => button.Get<Veltra_UIController>() is not null || button.Get<UIVirtualButton>() is not null;
}
