namespace Marchwyn.AI;

/// <summary>A condition that is evaluated within one tick.</summary>
public abstract class BotCondition : TreeCondition
{
    protected abstract bool IsMet();

    protected sealed override TreeResult Update() => IsMet() ? TreeResult.Success : TreeResult.Failure;
}
