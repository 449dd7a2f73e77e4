using Microsoft.EntityFrameworkCore.Migrations;

#nullable disable

namespace Marchwyn.Server.Backend.Data.Migrations.Sqlite
{
    /// <inheritdoc />
    public partial class KeepSocialId : Migration
    {
        /// <inheritdoc />
        protected override void Up(MigrationBuilder migrationBuilder)
        {
            migrationBuilder.AddColumn<string>(
                name: "SocialId",
                table: "players",
                type: "TEXT",
                nullable: false,
                defaultValue: "");
        }

        /// <inheritdoc />
        protected override void Down(MigrationBuilder migrationBuilder)
        {
            migrationBuilder.DropColumn(
                name: "SocialId",
                table: "players");
        }
    }
}
