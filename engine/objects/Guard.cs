namespace Quarnby.Engine;

/// <summary>Runs game code so that its failure is logged and the frame goes on.</summary>
internal static class Guard
{
    public static void Call(Component component, Action<Component> call)
    {
        try
        {
            call(component);
        }
        catch (Exception failure)
        {
            Log.Exception(failure, component);
        }
    }

    public static void Call(Action call, object? context = null)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            Log.Exception(failure, context);
        }
    }
}
