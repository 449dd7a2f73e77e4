/*
 * Checks how portraits and banner layers get their pictures over HTTP, and what is shown when that
 * fails. A stub server on the local machine answers a numeric path with a picture of that many
 * bytes and any other path with data that is no picture. Each test starts a loading routine and
 * drives the world until it is done, then looks at the sprite or at the requests received.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI;
using Xunit;

public sealed class PictureTests : IDisposable
{
    // an image header, which is all that can be checked without a window
    private static readonly byte[] Picture =
    [
        0x89,
        (byte)'P',
        (byte)'N',
        (byte)'G',
        13,
        10,
        26,
        10,
        0,
        0,
        0,
        13,
        (byte)'I',
        (byte)'H',
        (byte)'D',
        (byte)'R',
        0,
        0,
        0,
        64,
        0,
        0,
        0,
        64,
    ];

    private readonly GameWorld world = new();
    /// <summary>
    /// The path is the size of the answer: /1001 gives the 24 header bytes and 977 zeros. A number
    /// below 24 would ask for an array of negative length. Other paths give 5000 zeros, large
    /// enough but without the header.
    /// </summary>
    private readonly StubHttpServer server = new(static request =>
        int.TryParse(request.Request.Url!.AbsolutePath[1..], out int size)
            ? [.. Picture, .. new byte[size - Picture.Length]]
            : new byte[5000]
    );

    public void Dispose()
    {
        server.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// A portrait needs more than 1000 bytes. A bare name is looked up among the built-in avatars,
    /// while file addresses and relative paths end at the default picture.
    /// </summary>
    [Theory]
    [InlineData("http://127.0.0.1:PORT/1001", null)]
    [InlineData("http://127.0.0.1:PORT/1000", "Avatars/socialAvatarDefault")] // too small to be one
    [InlineData("http://127.0.0.1:PORT/sorry", "Avatars/socialAvatarDefault")]
    [InlineData("file:///etc/passwd", "Avatars/socialAvatarDefault")]
    [InlineData("../units/soldier", "Avatars/socialAvatarDefault")]
    [InlineData("iconAvatarDefault", "Avatars/iconAvatarDefault")]
    [InlineData("", "Avatars/socialAvatarDefault")]
    [InlineData(null, "Avatars/socialAvatarDefault")]
    public void A_portrait_is_loaded_or_replaced(string? address, string? replacement)
    {
        var image = new SceneObject("Portrait").Add<Image>();
        // Attribute arguments must be constants, so the port, known only at run time, is put in
        // here.
        var loading = image.StartRoutine(Helpers.LoadImage(image, address?.Replace("PORT", $"{server.Port}")));

        world.Until(() => loading.IsDone);

        // A fetched picture carries its encoded bytes and counts as null here; a built-in sprite
        // has none and is compared with the expected replacement.
        Assert.Equal(
            replacement is null ? null : World.Current.Sprites.Find(replacement),
            image.Sprite is { EncodedBytes: null } own ? own : null
        );
    }

    /// <summary>
    /// Layers accept smaller pictures than portraits do: more than 100 bytes are enough.
    /// </summary>
    [Theory]
    [InlineData("101", true)]
    [InlineData("100", false)]
    public void A_layer_is_shown_while_it_has_a_picture(string address, bool isShown)
    {
        var banner = new SceneObject("Banner");
        var layer = new SceneObject("Portrait", banner).Add<SpriteRenderer>();
        var loading = world
            .Add<Image>()
            .StartRoutine(Helpers.LoadTexture(banner, "Portrait", $"http://127.0.0.1:{server.Port}/{address}"));
        // The layer is hidden as soon as loading starts, not only after a failure.
        Assert.False(layer.Object.IsActive);

        world.Until(() => loading.IsDone);

        Assert.Equal((isShown, isShown), (layer.Object.IsActive, layer.Sprite is not null));
    }

    [Fact]
    public void The_same_portrait_is_fetched_once()
    {
        for (int i = 0; i < 3; i++)
        {
            var image = new SceneObject("Portrait").Add<Image>();
            var loading = image.StartRoutine(Helpers.LoadImage(image, $"http://127.0.0.1:{server.Port}/5000"));
            // Each load ends before the next begins, so the later ones must be served from what
            // the first one kept.
            world.Until(() => loading.IsDone);
        }
        Assert.Equal(["/5000"], server.RequestedPaths);
    }
}
