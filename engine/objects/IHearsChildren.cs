namespace Quarnby.Engine;

/// <summary>For engine components that lay out or draw what is below them.</summary>
internal interface IHearsChildren
{
    void ChildrenChanged();
}
