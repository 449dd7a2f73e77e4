/*
 * Hands out the battle and cooldown pieces for one scene through two independent playlists, so
 * that moving on in one doesn't disturb the other. DynamicMusicController finds the set by its
 * Scene and asks for the next piece at each change of phase.
 */
namespace Marchwyn.Brackwell.Sound;

/// <summary>The music of one arena. Each list plays in a shuffled order, every piece once in a pass.</summary>
public sealed class DynamicMusicSoundSet
{
    private readonly Playlist playlistBattleMusic = new();
    private readonly Playlist playlistCooldownMusic = new();

    public NetworkController.PlayScene Scene { get; set; }
    /// <summary>
    /// Must be filled before the first request, because the playlist copies it then.
    /// </summary>
    public List<SoundId> AudioClipPathsBattleMusic { get; set; }
    public List<SoundId> AudioClipPathsCoolDownMusic { get; set; }

    public SoundId GetNextRandomBattleMusicSoundId() => playlistBattleMusic.Next(AudioClipPathsBattleMusic);

    public SoundId GetNextRandomCoolDownMusicSoundId() => playlistCooldownMusic.Next(AudioClipPathsCoolDownMusic);

    [PublicAPI]
    public void ShuffleBattleMusicPlaylist() => playlistBattleMusic.Shuffle(AudioClipPathsBattleMusic);

    [PublicAPI]
    public void ShuffleCooldownMusicPlaylist() => playlistCooldownMusic.Shuffle(AudioClipPathsCoolDownMusic);

    private sealed class Playlist
    {
        private readonly List<SoundId> order = [];
        private int index;

        public SoundId Next(List<SoundId> pieces)
        {
            // With three pieces the index runs 0, 1, 2; the next step gives 3, which reshuffles
            // and returns to 0. On the first call the order is still empty, so it is filled here.
            if (++index >= order.Count)
                Shuffle(pieces);
            return order[index];
        }

        public void Shuffle(List<SoundId> pieces)
        {
            index = 0;
            // Copied only once: later passes reshuffle the same copy, and changes to the set's
            // list no longer reach it.
            if (order.Count == 0)
                order.AddRange(pieces);
            Helpers.Shuffle(order);
        }
    }
}
