namespace Quarnby.Engine;

internal interface IHearsParent
{
    void ParentChanged();
}
