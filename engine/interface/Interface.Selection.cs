namespace Quarnby.Engine;

// The control that keyboard and gamepad operate.
public static partial class Interface
{
    public static Control? Selected
    {
        get => field.Live;
        set
        {
            if (field == value)
                return;
            var old = field;
            field = value;
            if (value is not null)
                Pointed = null;
            old.Live?.RefreshState();
            value?.RefreshState();
            value?.Node.GetInParents<ScrollView>()?.Show(value.Node.Rect);
        }
    }

    /// <summary>What the mouse pressed last, until something is selected again: the arrows go on from there.</summary>
    public static Control? Pointed
    {
        get => field.Live;
        internal set;
    }

    /// <summary>Where keyboard and gamepad begin: the top left control that can be pressed.</summary>
    public static Control? FirstControl(Node within, Predicate<Control>? fits = null) => Navigation.First(within, fits);

    /// <summary>One step on from the selected control, as by an arrow.</summary>
    public static void MoveSelection(Vector2 direction) => Navigation.Step(direction);

    /// <summary>True when a pointer (the mouse if none is named) is on something that catches taps: the world then gets none.</summary>
    public static bool IsPointerOver(int pointer = Pointer.Mouse)
    {
        foreach (var one in Input.Pointers)
            if (one.Id == pointer)
                return (pointer == Pointer.Mouse ? At(one.Position) : AtFinger(one.Position)) is not null;
        return false;
    }
}
