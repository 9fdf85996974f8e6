namespace Quarnby.Engine;

/// <summary>
/// Calls back so that one who fails neither stops the others nor the caller: <c>onDone.Raise(result);</c>
/// </summary>
public static class Callbacks
{
    public static void Raise(this Action? call)
    {
        foreach (var one in Delegate.EnumerateInvocationList(call))
            try
            {
                one();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, one.Target);
            }
    }

    public static void Raise<T>(this Action<T>? call, T a)
    {
        foreach (var one in Delegate.EnumerateInvocationList(call))
            try
            {
                one(a);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, one.Target);
            }
    }

    internal static void Raise<T1, T2>(this Action<T1, T2>? call, T1 a, T2 b)
    {
        foreach (var one in Delegate.EnumerateInvocationList(call))
            try
            {
                one(a, b);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, one.Target);
            }
    }

    internal static void Raise<T1, T2, T3>(this Action<T1, T2, T3>? call, T1 a, T2 b, T3 c)
    {
        foreach (var one in Delegate.EnumerateInvocationList(call))
            try
            {
                one(a, b, c);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, one.Target);
            }
    }

    internal static void Raise<T1, T2, T3, T4>(this Action<T1, T2, T3, T4>? call, T1 a, T2 b, T3 c, T4 d)
    {
        foreach (var one in Delegate.EnumerateInvocationList(call))
            try
            {
                one(a, b, c, d);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, one.Target);
            }
    }

    internal static void Raise<T1, T2, T3, T4, T5>(this Action<T1, T2, T3, T4, T5>? call, T1 a, T2 b, T3 c, T4 d, T5 e)
    {
        foreach (var one in Delegate.EnumerateInvocationList(call))
            try
            {
                one(a, b, c, d, e);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, one.Target);
            }
    }
}
