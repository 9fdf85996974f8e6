namespace Quarnby;

/// <summary>A component of which a scene has one; the first use finds it or makes it.</summary>
public abstract class Veltra_Singleton<T> : Veltra_GenericComponent
    where T : Veltra_Singleton<T>, new()
{
    private static T? s_instance;

    public static T Instance =>
        s_instance.Live ?? (s_instance = Scenes.Find<T>(evenInactive: true) ?? Scenes.Active.Add(typeof(T).Name).Add<T>());
}
