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

    /// <summary>False when it failed.</summary>
    public static bool Call(Action call, object? context = null)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception failure)
        {
            Log.Exception(failure, context);
            return false;
        }
    }
}
