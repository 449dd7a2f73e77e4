namespace Marchwyn.AI;

/// <summary>A question that is answered at once.</summary>
public abstract class BotCondition : TreeCondition
{
    protected abstract bool Holds();

    protected sealed override TreeResult Update() => Holds() ? TreeResult.Success : TreeResult.Failure;
}
