namespace Quarnby.Engine;

/// <summary>Something that can be seen. It is asked for each view and adds what that view shows of it.</summary>
public interface IDrawSource
{
    void AddTo(DrawList list, View view);
}
