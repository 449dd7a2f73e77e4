namespace Marchwyn.Brackwell.Sound;

/// <summary>Cuts a countdown sound off when there is nothing left to count down to.</summary>
public sealed class SoundCountdownDestructor : Component
{
    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        GameController.OnCancelGame += HandleOnCancelGame;
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        GameController.OnCancelGame -= HandleOnCancelGame;
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) => StopSound();

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => StopSound();

    private void StopSound() => Object.Destroy();
}
