using Microsoft.EntityFrameworkCore.Migrations;

#nullable disable

namespace Marchwyn.Server.Backend.Data.Migrations.Postgres
{
    /// <inheritdoc />
    public partial class KeepRoomsIdTime : Migration
    {
        /// <inheritdoc />
        protected override void Up(MigrationBuilder migrationBuilder)
        {
            migrationBuilder.AddColumn<long>(
                name: "RoomsIdTime",
                table: "players",
                type: "bigint",
                nullable: false,
                defaultValue: 0L);
        }

        /// <inheritdoc />
        protected override void Down(MigrationBuilder migrationBuilder)
        {
            migrationBuilder.DropColumn(
                name: "RoomsIdTime",
                table: "players");
        }
    }
}
