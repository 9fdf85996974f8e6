namespace Quarnby;

/// <summary>On a screen of the menu: left and right choose the class, up and down the skin.</summary>
public sealed class MenuKeys : Widget
{
    public CharacterSelectUI screen = null!;

    private KeyRepeat _repeat;

    protected override void Frame()
    {
        var held = Modal.LetsKeysReach(Node) ? Input.HeldDirection : Vector2.Zero;
        if (!_repeat.Fires(held != Vector2.Zero))
            return;
        GameSfx.Play2D("ui_click");
        if (held.X != 0)
            screen.StepCharacter((int)held.X);
        else
            screen.StepSkin(-(int)held.Y);
    }
}
