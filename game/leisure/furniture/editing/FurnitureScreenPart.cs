namespace Quarnby;

/// <summary>A piece of the edit mode's interface. There is one of each, made when it is first needed.</summary>
public abstract class FurnitureScreenPart<T> : Widget
    where T : FurnitureScreenPart<T>, new()
{
    public static T? Instance
    {
        get => field.Live;
        private set;
    }

    /// <summary>From its layout, or else in its plain form; switched off. None without a place to put it.</summary>
    protected static T? Make(string layoutName, Node? parent, string whenNoHud)
    {
        if (parent is null)
        {
            Log.Warning(whenNoHud);
            return null;
        }
        var layout = Resources.Exists(layoutName) ? Resources.Load<Node>(layoutName) : null;
        if (layout?.Get<T>() is not { } finished || Wiring.MissingIn(finished).Any())
        {
            Log.Warning($"[{layoutName}] В префабе нет {typeof(T).Name} или пусты ссылки — фолбэк на кодовую панель.");
            layout = new Node(Path.GetFileName(layoutName)).Rect.Fill().Node;
            layout.Add<T>().BuildFallback();
        }
        var copy = layout.Copy(parent, isAsleep: true);
        copy.Name = layout.Name;
        return Instance = copy.Get<T>();
    }

    protected abstract void BuildFallback();
}
