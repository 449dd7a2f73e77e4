using Microsoft.EntityFrameworkCore.Migrations;

#nullable disable

namespace Marchwyn.Server.Backend.Data.Migrations.Sqlite
{
    /// <inheritdoc />
    public partial class KeepPortrait : Migration
    {
        /// <inheritdoc />
        protected override void Up(MigrationBuilder migrationBuilder)
        {
            migrationBuilder.AddColumn<int>(
                name: "Portrait",
                table: "players",
                type: "INTEGER",
                nullable: true);
        }

        /// <inheritdoc />
        protected override void Down(MigrationBuilder migrationBuilder)
        {
            migrationBuilder.DropColumn(
                name: "Portrait",
                table: "players");
        }
    }
}
