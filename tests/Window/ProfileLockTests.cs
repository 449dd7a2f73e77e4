/*
 * Checks how ProfileLock hands out profiles: the first caller gets the name asked for, a second
 * one the name with "-2". Only a holder that has announced its end is waited for, and the tests
 * pass their own wait action so that no real time goes by.
 */
namespace Marchwyn.Tests.Window;

using Marchwyn.Desktop;
using Marchwyn.Engine.Data;
using Xunit;

public sealed class ProfileLockTests : IDisposable
{
    /// <summary>
    /// A new name for each test keeps these profiles apart from real ones, as they lie in the usual
    /// profile folder.
    /// </summary>
    private readonly string profile = $"test-{Guid.NewGuid():N}";

    public void Dispose()
    {
        foreach (string name in (string[])[profile, profile + "-2"])
            if (Preferences.GetProfileFolder("Marchwyn", name) is var folder && Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_second_window_gets_another_profile_at_once_but_waits_for_one_that_closes()
    {
        var first = ProfileLock.Acquire(profile);
        using (var second = ProfileLock.Acquire(profile, wait: static () => Assert.Fail("the first one is open")))
            Assert.Equal(profile + "-2", second.Name);

        first.AnnounceEnd();
        int waits = 0;
        // The first lock is announced but not released, so Acquire gives up after 200 waits.
        using (var other = ProfileLock.Acquire(profile, () => waits++))
            Assert.Equal((profile + "-2", 200), (other.Name, waits));
        // The wait action itself releases the first lock, so the plain name becomes free during
        // the wait.
        using var next = ProfileLock.Acquire(profile, first.Dispose);
        Assert.Equal(profile, next.Name);
    }

    [Fact]
    public void A_second_window_gets_another_profile_also_on_a_full_disk()
    {
        const int NoSpace = 28;
        static void RefuseFiles(string folder) => throw new IOException("No space left on device", NoSpace);

        using var first = ProfileLock.Acquire(profile);
        using var second = ProfileLock.Acquire(profile, wait: null, RefuseFiles);
        Assert.Equal((profile, profile + "-2"), (first.Name, second.Name));

        // The using above disposes it once more at the end, so Dispose has to bear a second call.
        first.Dispose();
        using var next = ProfileLock.Acquire(profile, wait: null, RefuseFiles);
        Assert.Equal(profile, next.Name);
    }
}
