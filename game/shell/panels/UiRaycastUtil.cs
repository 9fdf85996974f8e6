namespace Quarnby;

public static class UiRaycastUtil
{
    private const string CatcherName = "RaycastCatcher";
    private const float MinVisibleAlpha = 0.004f;

    /// <summary>Its colour doesn't matter: a clear graphic catches taps too.</summary>
    public static bool CatchesRaycast(Graphic? graphic) => graphic is { IsActiveAndEnabled: true, CatchesTaps: true };

    /// <summary>Makes a button catch taps over its whole area; false when it does already.</summary>
    public static bool EnsureButtonRaycastable(Component? target)
    {
        if (target.Live?.Node is not { } button || CatchesRaycast(button.Get<Graphic>()) || button.Find(CatcherName) is not null)
            return false;
        var catcher = new Node(CatcherName, button) { SiblingIndex = 0 };
        catcher.Add<Image>().Fill().Color = Color.Black.WithAlpha(MinVisibleAlpha);
        Log.Info($"[UiRaycastUtil] У '{button.Name}' не было raycast-графики — добавлен невидимый ловец тапа", target);
        return true;
    }
}
