namespace Marchwyn.AI;

/// <summary>An action that succeeds or fails within one tick.</summary>
public abstract class BotAction : TreeAction
{
    protected abstract bool Execute();

    protected sealed override TreeResult Update() => Execute() ? TreeResult.Success : TreeResult.Failure;
}
