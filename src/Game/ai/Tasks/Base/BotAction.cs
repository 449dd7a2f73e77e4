namespace Marchwyn.AI;

/// <summary>Something that is done at once, or can't be done.</summary>
public abstract class BotAction : TreeAction
{
    protected abstract bool Act();

    protected sealed override TreeResult Update() => Act() ? TreeResult.Success : TreeResult.Failure;
}
