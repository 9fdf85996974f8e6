namespace Quarnby;

/// <summary>Lets the developer's console play at the table that is nearest to the camera.</summary>
public sealed class BilliardDebugCommands : Component
{
    private const string Category = "🎱 Бильярд";

    protected override void Started()
    {
        Register("Пирамида", static match => match.Table.DebugRack());
        Register("Разбой", static match => match.Table.DebugBreak());
        Register("Случайный удар", static match => match.Table.DebugRandomShot());
        Register("Партия вдвоём", static match => match.DebugHotSeat());
        Register("Удар в партии", static match => match.DebugShot());
    }

    private static void Register(string name, Action<BilliardMatch> action) =>
        DebugManager.Instance?.RegisterCommand(Category, new(name, () => AtNearest(action)));

    private static void AtNearest(Action<BilliardMatch> action)
    {
        var eye = Camera.Main?.Node.Position ?? default;
        if (Scenes.FindAll<BilliardMatch>().MinBy(match => Vector3.DistanceSquared(match.Node.Position, eye)) is { } nearest)
            action(nearest);
    }
}
